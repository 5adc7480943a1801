/*
 * Checks how many slots the bag has and what happens to items that no longer fit, using small
 * tables instead of the game's own. The slot count comes from the local save or from the cloud
 * data, and a gold pass adds five more. Tests set these sources directly, call the store manager
 * and read the counts, the save and the reward box.
 */
#include <gmock/gmock.h>

#include "game/board/AroundBoard.h"
#include "game/board/bags/StoreManager.h"
#include "game/board/items/MergeItemDefinition.h"
#include "game/board/record/MapDefinition.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/board/rewards/RewardBoxManager.h"
#include "game/shell/tables/TablesTest.h"
#include "sdk/foundation/core/SaveUtils.h"

namespace tansy {
namespace {

using Osprey::SaveData::SaveUtils;
using ::testing::ElementsAre;

class StoreManagerTest : public TablesTest {
 protected:
  StoreManagerTest()
      : TablesTest(R"(
          "MergeObjectConfig": [{"PrefabName": "Wood_1"}, {"PrefabName": "Wood_2"}, {"PrefabName": "Wood_3"}],
          "MergeMapConfig": {"sheet": {"1": {"Id": "1", "PositionX": "1", "PositionY": "1"}}})") {
    MergeItemDefinition::LoadDefinition();
    MapDefinition::Init();
  }

  static StoreManager& Store() { return StoreManager::Instance(); }
};

TEST_F(StoreManagerTest, SavedSlotCountIsLimitedToWhatCanBeBought) {
  struct Case {
    const char* saved;
    int32_t slots;
  };
  for (const Case& one : {Case{"", 5}, {"many", 5}, {"7", 7}, {"2000000000", 30}}) {
    if (std::string(one.saved) == "many") ExpectError("StoreUnlock can't be read");
    SaveUtils::SetString("StoreUnlock", one.saved);
    // Back to the free slots, so that a count from the previous case can't pass for the result of
    // this one.
    Store().commonGridCount = 5;
    Store().LoadData();
    EXPECT_EQ(Store().totalGridCount(), one.slots) << one.saved;
  }
  // Data without "count" changes nothing, so the 30 from the last case above stays.
  Store().SetSaveDataFromFirestore({{"other", 9}});
  EXPECT_EQ(Store().commonGridCount, 30);
  Store().SetSaveDataFromFirestore({{"count", 8}});
  EXPECT_EQ(SaveUtils::GetString("StoreUnlock"), "8");
  // The 3 is taken over in memory, but it is below the 5 free slots, so the save keeps the 8.
  Store().SetSaveDataFromFirestore({{"count", 3}});
  EXPECT_EQ(Store().commonGridCount, 3);
  EXPECT_EQ(SaveUtils::GetString("StoreUnlock"), "8")
      << "A slot count below the number of free slots was saved.";
}

TEST_F(StoreManagerTest, ItemsMoveToTheRewardBoxWhenTheGoldPassEnds) {
  MergeLevelManager::Instance().ChangeMergeLevelByLevelType(MergeLevelManager::MapName_Main);
  const auto board = MergeLevelManager::Instance().CurrentMapData;
  // Seven items fit into ten slots but not into five. The last two have their own names, so the
  // result shows which items moved and in what order.
  for (const char* const name : {"Wood_1", "Wood_1", "Wood_1", "Wood_1", "Wood_1", "Wood_2", "Wood_3"})
    board->storePackList.push_back(MergeItemData::Create(name, {0, 0}));
  Around->hasGoldPass = [] { return true; };
  EXPECT_EQ(Store().totalGridCount(), 10);
  Store().CheckBagItemOutOfGrid();
  EXPECT_EQ(board->storePackList.size(), 7u);

  Around->hasGoldPass = AroundBoard::No;
  // Without the pass, 7 - 5 = 2 items have to go. They are taken from the end of the bag, so
  // Wood_3 reaches the reward box before Wood_2.
  Store().CheckBagItemOutOfGrid();
  EXPECT_EQ(board->storePackList.size(), 5u);
  EXPECT_THAT(RewardBoxManager::Instance().rewardItemDic.At(board->LevelName),
              ElementsAre("Wood_3", "Wood_2"));
}

}  // namespace
}  // namespace tansy
