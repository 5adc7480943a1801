/*
 * Draws one row of the daily goals and handles the tap that claims its reward. InitItem or
 * InitItemLocked has to run first and sets what the row stands for; RefreshItem then draws what
 * changes with the player's progress. The row keeps the goal's ID but not its progress, which it
 * reads afresh from NewDailyTaskSystem. A tap goes through Claim to that system, whose callback
 * redraws the row and then the panel.
 */
#include "game/goals/daily/UI_NewDailyTaskItem.h"

#include <algorithm>

#include "base/Format.h"
#include "engine/assets/Texts.h"
#include "game/board/tips/ShowItemInfo.h"
#include "game/goals/daily/NewDailyTaskSystem.h"
#include "game/goals/daily/UIPanel_NewDailyTask.h"
#include "game/shell/names/Consts.h"

namespace tansy {

COMPONENT(UI_NewDailyTaskItem)
MEMBERS_OF(UI_NewDailyTaskItem, InProgressRoot, claimedRoot, lockRoot, t_TaskDesc, t_TaskDesc_C,
           slider_Progress, t_Progress, btn_Claim, canClaimLight, t_WeeklyScore, itemInfo, rewardParent,
           t_RewardNum, canvasGroup, lockText, lockPoint, finishTextColor)

void UI_NewDailyTaskItem::InitItem(const Ref<UIPanel_NewDailyTask>& panel, const DailyTaskGoal& goal) {
  isLocked = false;
  uIPanel_DailyTask = panel;
  taskId = goal.goalID;
  reward_.Show(goal.taskReward.ShowRewardPrefabName(), rewardParent);
  itemInfo->RefreshPrefabName(goal.taskReward.name);
  t_RewardNum->SetText(goal.taskReward.ShowRewardCountTxt());
  t_WeeklyScore->SetText(Format("+{0}", goal.weekPoints));
  // Drop earlier listeners first: if the row is set up again, a single tap would otherwise call
  // Claim twice.
  btn_Claim->Clicked.Clear();
  btn_Claim->Clicked.Add(this, &UI_NewDailyTaskItem::Claim);
}

// Leaves `taskId` alone, since RefreshItem returns before it looks up a goal when the row is
// locked. No listener is added, as there is no single goal to claim here.
void UI_NewDailyTaskItem::InitItemLocked(int32_t shownGoals) {
  isLocked = true;
  totalTasks = shownGoals;
  btn_Claim->Clicked.Clear();
}

void UI_NewDailyTaskItem::Claim() {
  NewDailyTaskSystem& goals = NewDailyTaskSystem::Instance();
  // The positions from which the icons of the reward and of the weekly points start to fly.
  const Vec3 place = rewardParent->Position(), placeOfPoints = t_WeeklyScore->GetNode().Position();
  const auto goal = goals.dailyTaskDic.Find(taskId);
  if (!goal || (uIPanel_DailyTask && !uIPanel_DailyTask->claimRest.AcceptTap(/*longest=*/0.3))) return;
  const MergeRewardItem points{Consts::Icon_Reward_NewDailyTaskScore, (*goal)->weekPoints};
  goals.TryClaimDailyReward(taskId, place, [&] {
    RefreshItem();
    if (!uIPanel_DailyTask) return;
    Start(uIPanel_DailyTask->ScoreTweenAnim(points, placeOfPoints));
    uIPanel_DailyTask->RefreshUI();
  });
}

void UI_NewDailyTaskItem::ShowLock(bool show) {
  lockRoot->SetActive(show);
  canvasGroup->Object().SetActive(!show);
  t_WeeklyScore->Object().SetActive(!show);
  t_RewardNum->Object().SetActive(!show);
}

void UI_NewDailyTaskItem::RefreshItem() {
  const NewDailyTaskSystem& goals = NewDailyTaskSystem::Instance();
  if (isLocked) {
    ShowLock(true);
    InProgressRoot->SetActive(false);
    claimedRoot->SetActive(false);
    lockText->SetText(Format(Texts::Get("DailyChallenge/HideTask"), totalTasks));
    // A goal is still behind the lock if its `isHide` is above `currentIsHideIndex`: with an index
    // of 1, a completed goal with `isHide` 2 turns the mark on.
    lockPoint->SetActive(std::ranges::any_of(goals.completeTaskList, [&goals](const std::string& id) {
      return goals.dailyTaskDic.At(id)->isHide > goals.currentIsHideIndex;
    }));
    return;
  }
  using State = NewDailyTaskSystem::DailyTaskState;
  const auto* const found = goals.dailyTaskDic.Find(taskId);
  if (!found) return;
  const DailyTaskGoal& goal = **found;
  const int32_t target = goal.GetCount(goals.lastDailyLv);
  const Wording text = Format(Texts::Get(goal.desc_Key), Format("{0:n0}", target));
  t_TaskDesc->SetText(text);
  t_TaskDesc_C->SetText(text);

  const State state = goals.GetDailyTaskState(taskId);
  const bool canClaim = state == State::CanClaim, isClaimed = state == State::Claimed;
  btn_Claim->Object().SetActive(canClaim);
  canClaimLight->SetActive(canClaim);
  InProgressRoot->SetActive(!isClaimed && state != State::Lock);
  claimedRoot->SetActive(isClaimed);
  // In the Lock state the two roots above are both off, so exactly one of the three layouts is
  // shown in each state.
  ShowLock(state == State::Lock);
  canvasGroup->SetAlpha(isClaimed ? 0.5f : 1);
  const Color color = isClaimed ? finishTextColor : Color(1, 1, 1, 1);
  t_RewardNum->SetColor(color);
  t_WeeklyScore->SetColor(color);
  attention_.SetRunning(canClaim, rewardParent, {0.6f, {{0.7f, 0.6f}, {0.7f, 0.6f}, 20}, Vec3(0)});

  // Without an objective type there is no counter to read, so the progress text and the bar stay
  // as they were.
  if (goal.objectiveType == dailyTaskType::none) return;
  const int32_t counter = goals.GetCounter(goal.objectiveType);
  t_Progress->SetText(Format("{0:n0}/{1:n0}", counter, target));
  // A counter of 30 with a target of 40 gives 0.75. A target of 0 counts as reached, which also
  // avoids a division by zero.
  slider_Progress->SetValue(target > 0 ? static_cast<float>(counter) / static_cast<float>(target) : 1);
}

}  // namespace tansy
