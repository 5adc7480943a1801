#include <algorithm>

#include "game/board/player/PlayerData.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/board/rewards/RewardBoxManager.h"
#include "game/events/battle_pass/BattlePassSystem.h"
#include "game/lessons/UI_TutorManager.h"
#include "game/shell/assets/AssetSystem.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/panels/UISystem.h"
#include "game/shell/wallet/Currencies.h"
#include "support/GameTest.h"

namespace tansy {

class RewardsTest : public GameTest {
 protected:
  static void Give(const std::vector<MergeRewardItem>& rewards, bool flies, bool onlyShows) {
    GameManager::Instance()->GiveRewardList(rewards, "test", Vec3(0), flies, "MergeMapConfig", false,
                                            onlyShows);
  }
  static const std::vector<std::string>& Box() {
    return RewardBoxManager::Instance().rewardItemDic.At("MergeMapConfig");
  }
};

TEST_F(RewardsTest, RewardsGoToTheSystemsOfTheirKind) {
  Give({{"coins", 10, ""}, {"FromLater", 3, ""}, {"Diamonds", 5, ""}, {"exp", 3, ""}}, false, false);
  EXPECT_EQ(Currencies::Coins(), 10);
  EXPECT_EQ(Currencies::Gems(), 105);
  EXPECT_EQ(GameManager::Instance()->playerData->Experience, 3);
  EXPECT_EQ(Box().size(), 3u) << "Rewards that only a later version knows were not kept in the reward box.";
  EXPECT_EQ(RewardBoxManager::Instance().GetLeftRewardNum("MergeMapConfig"), 0);
  Give({{"Helper_Handbag", 3, ""}}, false, false);
  EXPECT_EQ(std::ranges::count(Box(), "C_a2"), 3)
      << "Each handbag must be replaced by the item that it contains.";
}

TEST_F(RewardsTest, FailingListenerDoesntCostOtherRewards) {
  Currencies::Added->Add([](CurrencyID, int) { throw UsageError("busy"); });
  ExpectError("The reward coins failed: busy");
  Give({{"coins", 10, ""}, {"A_a2", 1, ""}}, false, false);
  EXPECT_EQ(Box().size(), 1u);
}

TEST_F(RewardsTest, HugeItemCountsAreLimited) {
  constexpr int32_t Most = 2'000'000'000;
  Give({{"A_a2", Most, ""}, {"coins", Most, ""}}, false, false);
  EXPECT_EQ(Currencies::Coins(), Most);
  EXPECT_EQ(Box().size(), 1000u);
}

TEST_F(RewardsTest, EveryMailRewardHasAPicture) {
  for (const char* const name : {"coins", "gems", "energy", "exp", "battlepass", "batterpass",
                                 "mail_battlepass_vip", "mail_battlepass_svip"})
    EXPECT_TRUE(AssetSystem::Instance().ContainsKey(MergeRewardItem{name, 1, ""}.ShowRewardPrefabName()))
        << name;
  EXPECT_TRUE((MergeRewardItem{"battlepass", 1, ""}.IsKnown()))
      << "The reward must be known, because offers leave out unknown rewards.";
  Give({{"mail_battlepass_svip", 1, ""}}, true, false);
  EXPECT_TRUE(BattlePassSystem::Instance().IsGoldVIP());
}

TEST_F(RewardsTest, FlightGrantsAtOnceUnlessItOnlyShows) {
  Give({{"coins", 10, ""}}, true, false);
  EXPECT_EQ(Currencies::Coins(), 10);
  Give({{"coins", 10, ""}}, true, true);
  Run(5);
  EXPECT_EQ(Currencies::Coins(), 10);
  EXPECT_EQ(UISystem::Instance().topRootTran->ChildCount(), 0)
      << "Icons of the rewards are left on the screen.";
}

TEST_F(RewardsTest, PopupWaitsForTheEndOfALesson) {
  UI_TutorManager::OpenTutor();
  UI_TutorManager::RunTutorWithName("FirstObtainContainer");
  GameManager::Instance()->Give({.rewards = {{"coins", 10, ""}}, .show = RewardShow::Popup});
  Run(2);
  EXPECT_EQ(Currencies::Coins(), 10);
  EXPECT_FALSE(UISystem::Instance().HasUIInShow());
  UI_TutorManager::ForceEndTutor();
  Run(2);
  EXPECT_TRUE(UISystem::Instance().HasUIInShow());
}

TEST_F(RewardsTest, ExperienceRaisesTheLevelAfterItsFlightToTheBoard) {
  const PlayerData& player = *GameManager::Instance()->playerData;
  Give({{"exp", player.NextExpLevelNeedExp(), ""}}, true, false);
  Run(5);
  EXPECT_EQ(player.CurrentExpLevel, 1) << "In town, the level must wait for the next cut scene.";
  MergeLevelManager::Instance().ShowMergePanelByLevelType(MergeLevelManager::MapName_Main);
  Run(2);
  Give({{"exp", 1, ""}}, true, false);
  EXPECT_EQ(player.CurrentExpLevel, 1);
  Run(5);
  EXPECT_EQ(player.CurrentExpLevel, 2);
  Give({{"exp", player.NextExpLevelNeedExp(), ""}}, true, false);
  UISystem::Instance().HideAllUI();
  Run(1);
  EXPECT_EQ(player.CurrentExpLevel, 3) << "The level was lost because the board closed during the flight.";
}

}  // namespace tansy
