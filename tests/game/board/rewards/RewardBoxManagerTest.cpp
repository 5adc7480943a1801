/*
 * Checks the queues of rewards that wait beside a board, one queue per board name. `AddRewardItem`
 * appends to a queue, `TrySpawnItem` names the first item that can be shown without removing it,
 * and `TryDestroyItemAndSaveData` takes it out and saves. Items that can't be shown now are passed
 * over but stay in the queue.
 */
#include <gmock/gmock.h>

#include "engine/core/Scene.h"
#include "game/board/AroundBoard.h"
#include "game/board/items/MergeItemDefinition.h"
#include "game/board/record/MapDefinition.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/board/rewards/RewardBoxManager.h"
#include "game/board/rules/MergeController.h"
#include "game/board/rules/UIMergeBase.h"
#include "game/shell/tables/TablesTest.h"
#include "sdk/foundation/core/SaveUtils.h"

namespace tansy {
namespace {

using Osprey::SaveData::SaveUtils;
using ::testing::ElementsAre;
using ::testing::HasSubstr;

const std::string Main = MergeLevelManager::MapName_Main;

// The second text lists the items that have pictures. NoPicture is missing there, although the
// item table knows it.
class RewardBoxManagerTest : public TablesTest {
 protected:
  RewardBoxManagerTest()
      : TablesTest(R"(
          "MergeObjectConfig": [
            {"PrefabName": "Wood_1"}, {"PrefabName": "Wood_2"}, {"PrefabName": "NoPicture"},
            {"PrefabName": "Pack", "Categories": "cardpack"}],
          "MergeMapConfig": {"sheet": {"1": {"Id": "1", "PositionX": "1", "PositionY": "1"}}})",
                   R"({"Wood_1": {}, "Wood_2": {}, "Pack": {}})") {
    MergeItemDefinition::LoadDefinition();
    MapDefinition::Init();
    MergeLevelManager::Instance().ChangeMergeLevelByLevelType(Main);
  }

  static RewardBoxManager& Box() { return RewardBoxManager::Instance(); }
  static std::string Next() {
    std::string name;
    Box().TrySpawnItem(Main, name);
    return name;
  }
};

TEST_F(RewardBoxManagerTest, ItemsComeOutOneByOneInOrder) {
  EXPECT_FALSE(Box().HasItemNeedShow());
  Box().AddRewardItem(Main, {"Wood_1", 2, ""}, false);
  Box().AddRewardItem(Main, {"Wood_2", 1, ""}, false);
  // A count of 0 adds nothing, and the other board has its own queue, so the main board has 2 + 1
  // = 3 items.
  Box().AddRewardItem(Main, {"Wood_3", 0, ""}, false);
  Box().AddRewardItem("Elsewhere", {"Wood_1", 1, ""}, false);
  EXPECT_TRUE(Box().HasItemNeedShow());
  EXPECT_EQ(Box().GetLeftRewardNum(Main), 3);
  EXPECT_EQ(Next(), "Wood_1");
  EXPECT_TRUE(Box().TryDestroyItemAndSaveData(Main, "Wood_1"));
  EXPECT_TRUE(Box().TryDestroyItemAndSaveData(Main, "Wood_1"));
  EXPECT_FALSE(Box().TryDestroyItemAndSaveData(Main, "Wood_1"))
      << "An item was taken from the box once more than it contains it.";
  EXPECT_EQ(Next(), "Wood_2");

  // The queues are emptied in memory only, so what `LoadData` brings back must come from the
  // saves.
  Box().rewardItemDic.Clear();
  Box().LoadData();
  EXPECT_THAT(Box().rewardItemDic.At(Main), ElementsAre("Wood_2"));
  EXPECT_THAT(Box().rewardItemDic.At("Elsewhere"), ElementsAre("Wood_1"));
}

TEST_F(RewardBoxManagerTest, OpenBoardShowsNewRewardsAtOnce) {
  struct Screen : UIMergeBase {
    // The screen notes the number left at the moment of the refresh. It must become 3, not 2,
    // which shows that the item is in the queue before the screen is told.
    void RefreshRewardBox() override { shown = RewardBoxManager::Instance().GetLeftRewardNum(Main); }
    int32_t shown = 0;
  };
  const Ref<Screen> screen = Scene::Create("Screen")->Add<Screen>();
  Scene::Create("Rules")->Add<MergeController>()->SetMergeSystem(screen);
  Box().AddRewardItem(Main, {"Wood_1", 2, ""}, false);
  EXPECT_EQ(screen->shown, 0);
  Box().AddRewardItem(Main, {"Wood_1", 1, ""}, true);
  EXPECT_EQ(screen->shown, 3);
}

TEST_F(RewardBoxManagerTest, CardPacksStayHiddenUntilTheirSeason) {
  bool isOpen = false;
  Around->isForAlbum = [](const std::string& thing) { return thing == "Pack"; };
  Around->isAlbumOpen = [&isOpen] { return isOpen; };
  Box().AddRewardItem(Main, {"Pack", 2, ""}, false);
  EXPECT_FALSE(Box().HasItemNeedShow());
  Box().AddRewardItem(Main, {"Wood_1", 1, ""}, false);
  EXPECT_EQ(Next(), "Wood_1");
  EXPECT_EQ(Box().GetLeftRewardNum(Main), 1);
  isOpen = true;
  // Pack was added before Wood_1, so it is named first as soon as the season opens, and the count
  // rises from 1 to 3.
  EXPECT_EQ(Next(), "Pack");
  EXPECT_EQ(Box().GetLeftRewardNum(Main), 3);
  Box().ChearCollectCardItemOnChangeSeason();
  EXPECT_THAT(Box().rewardItemDic.At(Main), ElementsAre("Wood_1"));
}

TEST_F(RewardBoxManagerTest, UnknownItemsDontBlockTheRewardBox) {
  Box().rewardItemDic[Main] = {"FromLater", "NoPicture", "Wood_1"};
  EXPECT_EQ(Next(), "Wood_1");
  EXPECT_EQ(Box().GetLeftRewardNum(Main), 1);
  Box().TryDestroyItemAndSaveData(Main, "Wood_1");
  EXPECT_THAT(Box().rewardItemDic.At(Main), ElementsAre("FromLater", "NoPicture"));
}

TEST_F(RewardBoxManagerTest, CloudReplacesTheBoxOnlyIfItHasOne) {
  Box().AddRewardItem(Main, {"Wood_1", 1, ""}, false);
  // `{}` means that the cloud has no box at all, so the local one stays. The empty `Queues`
  // further down is a box without items, and it clears the local one and its key.
  Box().SetSaveDataFromFirestore({});
  EXPECT_EQ(Next(), "Wood_1");
  Box().SetSaveDataFromFirestore(RewardBoxManager::Queues{{Main, {"Wood_2"}}});
  EXPECT_THAT(SaveUtils::GetString("RewardBox_Reward2"), HasSubstr("Wood_2"));
  Box().SetSaveDataFromFirestore(RewardBoxManager::Queues{});
  EXPECT_FALSE(SaveUtils::HasKey("RewardBox_Reward2"));
}

}  // namespace
}  // namespace tansy
