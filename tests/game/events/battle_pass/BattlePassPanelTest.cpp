/*
 * Checks what the panel of the battle pass shows while rewards are claimed, tiers are bought and a
 * month ends. Each test changes the pass through the BattlePassSystem singleton, and the open
 * panel has to follow. The expected texts are built from the widgets of the rows, so they cover
 * what the player sees, not just the state of the system. A small ladder replaces the loaded one
 * in the static tables to keep the numbers easy to follow.
 */
#include <gmock/gmock.h>

#include "engine/core/Scene.h"
#include "game/board/player/PlayerData.h"
#include "game/events/battle_pass/BattlePassDefinition.h"
#include "game/events/battle_pass/BattlePassRankRewardItem.h"
#include "game/events/battle_pass/UIDrag_GoldReward.h"
#include "game/events/battle_pass/UIPanel_BattlePass.h"
#include "game/events/battle_pass/UIPanel_BuyBattlePass.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/names/Consts.h"
#include "game/shell/wallet/Currencies.h"
#include "sdk/foundation/core/TimerSystem.h"
#include "support/GameTest.h"

namespace tansy {

using ::testing::ElementsAre;

/// Uses a pass of ten stages, each of which needs ten points. The third stage has no rewards.
class BattlePassPanelTest : public GameTest {
 protected:
  BattlePassPanelTest() { SetUpStages(); }
  // Overwrites the static tables, so it has to run again after a restart and before points are
  // added. The two maxima must agree with the stages: ten stages of ten points give 100.
  static void SetUpStages() {
    BattlePassDefinition::DefinitionsDict->Clear();
    for (int32_t i = 1; i <= 10; ++i) {
      BattlePassDefinition stage;
      stage.stage = i;
      stage.indexExp = 10;
      stage.allExp = 10 * i;
      // A stage pays as many coins as its number, so the balance tells which stage was claimed.
      if (i != 3) stage.freeReward_def = stage.vipReward_def = {.name = "coins", .num = i};
      BattlePassDefinition::DefinitionsDict->Set(i, stage);
    }
    *BattlePassDefinition::maxStage = 10;
    *BattlePassDefinition::maxExperience = 100;
  }
  static BattlePassSystem& Pass() { return BattlePassSystem::Instance(); }

  Ref<UIPanel_BattlePass> OpenPanel() {
    // The player must have the level at which the pass opens before the panel is requested.
    GameManager::Instance()->playerData->CurrentExpLevel = BattlePassDefinition::openLv;
    Pass().OpenBPPanel();
    Run(1);
    Ref<UIPanel_BattlePass> panel;
    EXPECT_TRUE(UISystem::Instance().TryGetUI(Consts::UIPanel_BattlePass_SpaSeason, panel));
    return panel;
  }
  // Stages count from one and the items of the list from zero. The cast relies on the list holding
  // only rows of this type.
  static Ref<BattlePassRankRewardItem> Row(const UIPanel_BattlePass& panel, int32_t stage) {
    return static_cast<BattlePassRankRewardItem*>(
        panel.wrapContent->itemArray[static_cast<size_t>(stage - 1)].item.Get());
  }
  /// Returns the number of the stage at the top of the list.
  static int32_t TopStage(const UIPanel_BattlePass& panel) {
    return panel.scrollView->Get<RecyclingList>()->FirstVisible() + 1;
  }
  /// Returns the states of the free and the paid reward for the stages from `first` to `last`.
  static std::vector<std::string> Rows(const UIPanel_BattlePass& panel, int32_t first, int32_t last) {
    // "-" stands for a reward that can't be claimed yet as well as for a stage without one.
    const auto look = [](const Ref<Button>& claim, const Ref<SceneObject>& tick) {
      return claim->Object().ActiveSelf() ? "ready" : tick->ActiveSelf() ? "taken" : "-";
    };
    std::vector<std::string> rows;
    for (int32_t stage = first; stage <= last; ++stage) {
      const Ref<BattlePassRankRewardItem> row = Row(panel, stage);
      rows.push_back(row->t_CenterIndex->GetText() + " " + look(row->btn_FreeClaim, row->iconFree_Got) + " " +
                     look(row->btn_VipClaim, row->iconVIP_Got));
    }
    return rows;
  }
};

TEST_F(BattlePassPanelTest, OpensAtTheFirstUnclaimedRewardAndPaysItOnce) {
  // 45 points complete stages 1 to 4, which need 10, 20, 30 and 40 points. The remaining 5 count
  // towards stage 5, hence "5: 5/10" below.
  Pass().AddBattlePassScore(45);
  // The system counts points from zero, so this claims the free reward of stage 1.
  Pass().TryClaimReward(true, 0, Vec3(0));
  const Ref<UIPanel_BattlePass> panel = OpenPanel();
  EXPECT_EQ(TopStage(*panel), 2);
  EXPECT_THAT(Rows(*panel, 1, 5), ElementsAre("1 taken -", "2 ready -", "3 - -", "4 ready -", "5 - -"));
  EXPECT_EQ(panel->t_NextRank->GetText() + ": " + panel->t_ExpNum->GetText(), "5: 5/10");

  const int coins = Currencies::Coins();
  const Ref<BattlePassRankRewardItem> row = Row(*panel, 2);
  Tap(row->btn_FreeClaim->Object());
  // Calls the handler directly, as a second tap would that arrives before the button is hidden.
  // The balance may grow by the two coins of stage 2 only once.
  row->GetBattlePassReward_Free();
  EXPECT_EQ(Currencies::Coins(), coins + 2);
  Run(1);
  EXPECT_EQ(TopStage(*panel), 2) << "The list scrolled after a reward was claimed.";
  EXPECT_THAT(Rows(*panel, 2, 4), ElementsAre("2 taken -", "3 - -", "4 ready -"));

  Pass().BuyVipCB();
  // The tier makes the paid reward of stage 1 claimable, which moves the first open reward from
  // stage 2 back to stage 1.
  EXPECT_EQ(TopStage(*panel), 1) << "The list must scroll to the first stage with a claimable reward.";
  EXPECT_THAT(Rows(*panel, 1, 4), ElementsAre("1 taken ready", "2 taken ready", "3 - -", "4 ready ready"));
}

TEST_F(BattlePassPanelTest, PaidTiersAreShown) {
  const Ref<UIPanel_BattlePass> panel = OpenPanel();
  const auto look = [&] {
    return panel->t_Buy->GetText() + (panel->scoreLock->ActiveSelf() ? ", baskets locked" : "");
  };
  EXPECT_EQ(look(), "Get a pass, baskets locked");
  Pass().BuyVipCB();
  EXPECT_EQ(look(), "Your pass, baskets locked");
  Pass().BuyGoldVipCB();
  EXPECT_EQ(look(), "Your pass, baskets locked") << "The baskets must stay locked before the last stage.";
  // 100 points complete the last stage. The baskets need both this and the gold tier.
  Pass().AddBattlePassScore(100);
  EXPECT_EQ(look(), "Your pass");
  Pass().OpenBPVipBuyPanel();
  Run(1);
  const Ref<UIPanel_BuyBattlePass> passes = Scene::FindFirst<UIPanel_BuyBattlePass>();
  ASSERT_TRUE(passes);
  EXPECT_EQ(passes->t_BuyVip->GetText() + ", " + passes->t_BuyGoldVip->GetText(),
            "Your pass, Your gold pass");
}

TEST_F(BattlePassPanelTest, NewMonthStartsWhileThePanelIsOpen) {
  using Osprey::Timer::TimerSystem;
  const TimeSpan left = Pass().TryGetCurrentMonthFinishDate() - TimerSystem::ServerUtcNow();
  // Moves the game to 30 seconds before the end of the month.
  Restart(left.TotalSeconds() - 30);
  SetUpStages();
  // The ladder takes 100 of the 105 points, and the other 5 go into the extra score, shown as
  // "5/200".
  Pass().AddBattlePassScore(105);
  Pass().BuyGoldVipCB();
  const Ref<UIPanel_BattlePass> panel = OpenPanel();
  EXPECT_THAT(Rows(*panel, 1, 2), ElementsAre("1 ready ready", "2 ready ready"));
  EXPECT_EQ(panel->t_ExpNum->GetText() + ", " + panel->t_ExtraScore->GetText(), "10/10, 5/200");
  // Crosses the end of the month with the panel open. Rewards, points and tier must all be gone
  // without reopening it.
  Run(40);
  EXPECT_THAT(Rows(*panel, 1, 2), ElementsAre("1 - -", "2 - -"));
  EXPECT_EQ(panel->t_NextRank->GetText() + ": " + panel->t_ExpNum->GetText(), "1: 0/10");
  // The extra score belongs to a completed ladder with the gold tier, and the new month has
  // neither.
  EXPECT_FALSE(panel->slider_ExtraScore->Object().ActiveSelf());
  // A few seconds of the new month have passed, so the countdown shows one day less than its
  // length, plus 23 hours: "30d 23h" for 31 days and "27d 23h" for 28.
  EXPECT_THAT(panel->t_CountDownTime->GetText(), testing::MatchesRegex("(27|28|29|30)d 23h"));
}

}  // namespace tansy
