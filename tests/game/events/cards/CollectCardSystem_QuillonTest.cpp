/*
 * Takes a card season through its life: it opens when the player reaches its start level, shows
 * its album button while it runs, and closes while the game is being played. Each test first sets
 * player data or a remote value, then lets game time pass, and finally compares the state in
 * CollectCardSystem with what the button, the panels and the reward box show. The waits of 1.1
 * seconds give whatever refreshes once per second time to catch up.
 */
#include "engine/assets/Assets.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/board/player/PlayerData.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/board/rewards/RewardBoxManager.h"
#include "game/board/view/UIPanel_Merge.h"
#include "game/events/cards/CollectCardSystem_Quillon.h"
#include "game/shell/manager/GameManager.h"
#include "sdk/foundation/core/TimerSystem.h"
#include "support/GameTest.h"

namespace tansy {
namespace {

using Osprey::Timer::TimerSystem;

class CollectCardSystem_QuillonTest : public GameTest {
 protected:
  static CollectCardSystem& Cards() { return CollectCardSystem::Instance(); }
};

TEST_F(CollectCardSystem_QuillonTest, SeasonOpensAtItsLevelAndShowsItsParcel) {
  EXPECT_EQ(Cards().collectActivityState, ActivityModuleState::Closed);
  MergeLevelManager& boards = MergeLevelManager::Instance();
  boards.CurrentMapData = boards.totalMapDataDict.At(MergeLevelManager::MapName_Main);
  const Ref<UIPanel_Merge> board = Show<UIPanel_Merge>();
  // The box is emptied so that a pack found in it later can only come from the opening of the
  // season.
  RewardBoxManager::Instance().rewardItemDic.Clear();
  PlayerData& player = *GameManager::Instance()->playerData;
  player.CurrentExpLevel = Cards().startLevel - 1;
  // This is exactly enough experience for one more level, so CheckExpLevel lifts the player from
  // startLevel - 1 to startLevel.
  player.Experience = player.CollectedExp() + player.NextExpLevelNeedExp();
  GameManager::Instance()->CheckExpLevel();
  EXPECT_EQ(Cards().collectActivityState, ActivityModuleState::Success);
  const auto& waiting = RewardBoxManager::Instance().rewardItemDic.At(MergeLevelManager::MapName_Main);
  EXPECT_EQ(std::ranges::count(waiting, "Season1_Pack1"), 1);
  // The label is compared with the whole list, because the level-up may have put other rewards
  // beside the pack.
  EXPECT_EQ(board->t_LeftSpawn->GetText(), std::to_string(waiting.size()));
}

TEST_F(CollectCardSystem_QuillonTest, AlbumButtonShowsAWaitingCamera) {
  const Ref<Image> picture = Object("btn_CollectCard/Icon")->Get<Image>();
  // A hidden button counts as not showing the picture, even if its sprite is the right one.
  const auto shows = [&](const std::string& key) {
    Run(1.1f);
    return picture->Object().ActiveInScene() && picture->GetSprite() == Assets::Load<Sprite>(key);
  };
  EXPECT_FALSE(shows("Season1_Book"));
  // The argument already names the start level, but the player's own level is still lower, and
  // that is what decides.
  CollectCardSystem_Quillon::Instance().CheckOpen(Cards().startLevel);
  EXPECT_FALSE(shows("Season1_Book")) << "The season opened although the player's level is too low.";
  GameManager::Instance()->playerData->CurrentExpLevel = Cards().startLevel;
  CollectCardSystem_Quillon::Instance().CheckOpen(Cards().startLevel);
  EXPECT_TRUE(shows("Season1_Book"));
  EXPECT_EQ(Object("btn_CollectCard/Label")->Get<Text>()->GetText(), "Album")
      << "A countdown of ten years must not be shown.";
  // No card has this name, so the list isn't empty and yet there is nothing to count.
  Cards().newGetCardList = {"Gone"};
  Run(1.1f);
  EXPECT_FALSE(Object("btn_CollectCard/Badge")->ActiveInScene())
      << "The badge counts a photo that is on no page.";
  // A joker replaces the book as the picture, and its own remaining time replaces the word on the
  // label.
  Cards().AddCardByNameAndCount("Joker_GoldenCard", 1);
  EXPECT_TRUE(shows("Joker_GoldenCard"));
  EXPECT_EQ(Object("btn_CollectCard/Label")->Get<Text>()->GetText(), "2d 23h");
  Tap("btn_CollectCard");
  Run(1);
  EXPECT_EQ(UISystem::Instance().TopUI()->Name(), "UIPanel_ChooseNow");
}

TEST_F(CollectCardSystem_QuillonTest, SeasonEndsDuringPlayAndItsParcelsStayHidden) {
  Phone().SetRemoteValue("collectCard",
                         R"({"season": "Short", "startLevel": 1, "lastDay": 1, "startTime": ")" +
                             TimerSystem::ServerUtcNow().AddHours(-1).GeneralText() + "\"}");
  Frame();
  CollectCardSystem_Quillon::Instance().InitCollectCardSystem();
  RewardBoxManager& box = RewardBoxManager::Instance();
  box.AddRewardItem(MergeLevelManager::MapName_Main, {"Season1_Pack1", 1, ""}, true);
  Run(1.1f);
  EXPECT_TRUE(Object("btn_CollectCard")->ActiveInScene());
  EXPECT_EQ(box.GetLeftRewardNum(MergeLevelManager::MapName_Main), 1);
  Tap("btn_CollectCard");
  Run(1);
  EXPECT_TRUE(UISystem::Instance().HasUI());
  // The season lasts one day and began an hour ago, so 23 hours were left. The seconds already
  // played push this single step past the end.
  Engine::Step(23 * 60 * 60);
  Run(1.1f);
  EXPECT_EQ(Cards().collectActivityState, ActivityModuleState::Closed);
  EXPECT_FALSE(UISystem::Instance().HasUI()) << "The album must close when the season ends.";
  EXPECT_FALSE(Object("btn_CollectCard")->ActiveInScene());
  EXPECT_EQ(box.GetLeftRewardNum(MergeLevelManager::MapName_Main), 0);
  // The pack is only left out of the count above. Its entry stays in the box.
  EXPECT_EQ(box.rewardItemDic.At(MergeLevelManager::MapName_Main).size(), 1u);
}

}  // namespace
}  // namespace tansy
