/*
 * Drives the panel of the daily goals, its weekly chests and the small card that opens it. The
 * tests make progress by merging or by sending events, then tap the real buttons and compare the
 * rows, bars and red points with the state of the goals. An open panel is refreshed by hand after
 * progress is made, while the card is expected to follow by itself.
 */
#include <gmock/gmock.h>

#include "game/board/tips/ShowItemInfo.h"
#include "game/goals/daily/GoalsTest.h"
#include "game/goals/daily/UIPanel_NewDailyTask.h"
#include "game/goals/daily/UI_DailyTask_WeekItem.h"
#include "game/goals/daily/UI_NewDailyTask.h"
#include "game/goals/daily/UI_NewDailyTaskItem.h"
#include "game/shell/assets/AssetSystem.h"

namespace tansy {

using ::testing::ElementsAre;

class DailyTaskPanelTest : public GoalsTest {
 protected:
  /// Returns the states of the rows, from top to bottom.
  static std::vector<std::string> Rows(const UIPanel_NewDailyTask& panel) {
    std::vector<std::string> rows;
    // The order of the checks matters. The mark of a reached goal is tested before the lock, or
    // such a row would be reported as plain "locked".
    for (const Ref<UI_NewDailyTaskItem>& row : panel.itemGrid->Object().AllInChildren<UI_NewDailyTaskItem>())
      rows.push_back(row->lockPoint->ActiveInScene()  ? "locked, but reached"
                     : row->lockRoot->ActiveSelf()    ? "locked"
                     : row->claimedRoot->ActiveSelf() ? "claimed"
                                                      : row->t_Progress->GetText());
    return rows;
  }
};

TEST_F(DailyTaskPanelTest, RowsAreSortedAndClaimedByTheirButtons) {
  const auto panel = Show<UIPanel_NewDailyTask>();
  EXPECT_THAT(Rows(*panel), ElementsAre("0/2", "0/50", "locked"));
  // Spending 60 passes the goal of 50, so that row moves to the top. Once claimed, it moves to the
  // bottom.
  Osprey::EventManager::EventManager::ExecuteEvent("MapEvent_SpendCoin", 60);
  panel->RefreshUI();
  Run(0.1f);
  EXPECT_THAT(Rows(*panel), ElementsAre("60/50", "0/2", "locked"));
  Tap("itemGrid/btn_Claim");
  Run(3);
  EXPECT_THAT(Rows(*panel), ElementsAre("0/2", "locked", "claimed"));
  EXPECT_EQ(panel->t_DailyProgress->GetText(), "1/2");
  EXPECT_EQ(panel->slider_DailyProgress->Value(), 0.5f);

  Merge(3);
  panel->RefreshUI();
  Run(0.1f);
  Tap("itemGrid/btn_Claim");
  Run(3);
  EXPECT_THAT(Rows(*panel), ElementsAre("20/100", "locked", "claimed", "claimed"))
      << "The next goal must be shown after one was claimed.";
  Tap("btn_ClaimStageReward");
  Run(1);
  // Once the stage reward is taken, the place of the counter shows the time until the next one.
  EXPECT_EQ(panel->t_DailyProgress->GetText(), "Next in " + panel->t_LeftTime->GetText());
  // The chests need 20 and 50 points, and each takes up half of the bar. The player has 30 points: the first
  // half is full, and a third of the second.
  EXPECT_NEAR(panel->slider_WeekProgress->Value(), 0.5f + 0.5f / 3, 0.001f);
  Tap("UIPanel_NewDailyTask/btn_Close");
  Run(1);
  EXPECT_FALSE(UISystem::Instance().HasUI());
}

TEST_F(DailyTaskPanelTest, ReachedHiddenGoalLightsTheRedPointAndMarksItsRow) {
  EXPECT_FALSE(Goals().HasReward());
  // Reaches the goal that is still locked. It counts as a reward waiting, although its row stays
  // locked.
  Osprey::EventManager::EventManager::ExecuteEvent("MapEvent_AddCoin", 100);
  EXPECT_TRUE(Goals().HasReward());
  EXPECT_THAT(Rows(*Show<UIPanel_NewDailyTask>()), ElementsAre("0/2", "0/50", "locked, but reached"));
}

TEST_F(DailyTaskPanelTest, DoubleTapClaimsOneGoalAndTheNextTapAnother) {
  Merge(2);
  Osprey::EventManager::EventManager::ExecuteEvent("MapEvent_SpendCoin", 60);
  const auto panel = Show<UIPanel_NewDailyTask>();
  // Remembers the place, not the button, because the rows move after a claim. The second tap comes
  // after 0.1 seconds and must be ignored, although another claimable row may lie there by then.
  // The third comes 0.2 seconds later and counts.
  const Vec2 place = MiddleOf(*Object("itemGrid/btn_Claim"));
  Tap(place);
  Run(0.1f);
  Tap(place);
  EXPECT_EQ(Goals().hasClaimDailyList.size(), 1u);
  EXPECT_EQ(UISystem::Instance().TopUI(), panel);
  Run(0.2f);
  Tap(place);
  EXPECT_EQ(Goals().hasClaimDailyList.size(), 2u);
}

TEST_F(DailyTaskPanelTest, WeeklyPrizeCanBeInspectedBeforeItIsClaimed) {
  // Exactly enough for the second chest, which needs 50 points.
  Goals().weekPoint = 50;
  const Ref<UI_DailyTask_WeekItem> toolBox = Show<UIPanel_NewDailyTask>()->bottomWeekItems[1];
  Tap(toolBox->showItemInfoBtn->Object());
  Run(1);
  // Looking at the contents must not claim the chest.
  EXPECT_EQ(Goals().GetWeekTaskState(50), State::CanClaim);
  UISystem::Instance().HideUI("UIPanel_ShowTip");
  Run(1);
  Tap(toolBox->btn_Claim->Object());
  EXPECT_EQ(Goals().GetWeekTaskState(50), State::Claimed);
}

TEST_F(DailyTaskPanelTest, GoalsCardShowsClaimableRewardsAndOpensThePanel) {
  const Ref<SceneObject> object =
      AssetSystem::Instance().Instantiate("UI_NewDailyTask", UISystem::Instance().topRootTran);
  const Ref<UI_NewDailyTask> card = object->Get<UI_NewDailyTask>();
  card->InitItem();
  EXPECT_FALSE(card->redPoint->ActiveSelf());
  Merge(2);
  // Checked without letting time pass, so the card must react to the merge itself. The badge in
  // the town is given more than a second.
  EXPECT_TRUE(card->redPoint->ActiveSelf());
  Run(1.1f);
  EXPECT_TRUE(Object("BTN_DailyTask/Badge")->ActiveInScene())
      << "The button in the town must have a badge, too.";
  Claim("merge");
  EXPECT_FALSE(card->redPoint->ActiveSelf());
  EXPECT_EQ(card->t_Progress->GetText(), "1/2");
  EXPECT_EQ(card->t_ItemCount->GetText(), "x7");
  EXPECT_FALSE(card->finishObj->ActiveSelf());
  // Sets the flag directly, so the card only learns of it through the check that follows.
  Goals().hasClaimFinishReward = true;
  Goals().CheckHasTaskComplete();
  EXPECT_TRUE(card->finishObj->ActiveSelf()) << "The card must show that the prize was taken.";
  Run(1);
  Tap(card->btn_OpenTaskView->Object());
  Run(1);
  Ref<UIPanel_NewDailyTask> panel;
  EXPECT_TRUE(UISystem::Instance().TryGetUI("UIPanel_NewDailyTask", panel));
  object->Destroy();
  // Makes progress after the card is gone. The goals must no longer call into the destroyed card.
  Merge(1);
}

}  // namespace tansy
