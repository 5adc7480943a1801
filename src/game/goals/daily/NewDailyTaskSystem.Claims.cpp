// Finds out which daily goals are reached or claimed, and grants the rewards that the player claims.

#include "game/goals/daily/NewDailyTaskSystem.h"

#include <algorithm>

#include "game/events/battle_pass/BattlePassSystem.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/services/AnalyticsUtil.h"

namespace tansy {

namespace {

template <class Value>
bool Contains(const std::vector<Value>& list, const Value& value) {
  return std::ranges::find(list, value) != list.end();
}

void Grant(const MergeRewardItem& reward, const std::string& reason, Vec3 startWorldPos) {
  GameManager::Instance()->Give(
      {.rewards = {reward}, .reason = reason, .show = RewardShow::Flight, .from = startWorldPos});
}

/// Reports to analytics that the player has claimed a reward. `claimed` is the number of claims so far. The
/// first claim is reported as the start of the activity, the last one as its end.
void TrackClaim(const std::string& label, size_t claimed, size_t all) {
  // If there is only one reward, the same claim reports the start, the step and the end.
  if (claimed == 1) AnalyticsUtil::trackActivityStart(label);
  AnalyticsUtil::trackActivityStep(label, static_cast<int>(claimed));
  if (claimed == all) AnalyticsUtil::trackActivityEnd(label);
}

}  // namespace

// --- What can be claimed -----------------------------------------------------------------

bool NewDailyTaskSystem::IsClaimed(const std::string& goalID) const {
  return Contains(hasClaimDailyList, goalID);
}

// Uses the tier saved at the start of the day, not the player's present level, so a level-up
// doesn't move the target. Goals of type `none` are excluded explicitly: their counter is 0, which
// would satisfy a target of 0.
bool NewDailyTaskSystem::IsReached(const DailyTaskGoal& goal) const {
  return goal.objectiveType != dailyTaskType::none &&
         GetCounter(goal.objectiveType) >= goal.GetCount(lastDailyLv);
}

// Derives the last visible group from the claims, as the index itself isn't saved. With groups 0
// to 2, claiming all of group 0 gives 1, and claiming group 1 as well gives 2. It stays 2 when
// everything is claimed, because it can't pass `maxIsHideIndex`.
void NewDailyTaskSystem::CheckCurrentIsHideIndex() {
  currentIsHideIndex = 0;
  for (const auto& [group, goals] : dailyTaskDicByIsHide) {
    const bool isDone = std::ranges::all_of(goals, [&](const Goal& goal) { return IsClaimed(goal->goalID); });
    if (isDone && group >= currentIsHideIndex && currentIsHideIndex != maxIsHideIndex)
      currentIsHideIndex = std::clamp(group + 1, 0, maxIsHideIndex);
  }
}

void NewDailyTaskSystem::CheckHasTaskComplete() {
  // Rebuilt from the counters each time. The list also keeps goals that are already claimed, so
  // its users have to check `IsClaimed` as well.
  completeTaskList.clear();
  for (const auto& [id, goal] : dailyTaskDic)
    if (IsReached(*goal)) completeTaskList.push_back(id);
  // Update which groups of goals are visible. The player can also reach a goal of a hidden group.
  CheckCurrentIsHideIndex();
  // Three sources can offer a reward: a reached goal that isn't claimed, the stage reward, and a
  // weekly chest with enough points.
  hasReward_ =
      std::ranges::any_of(completeTaskList, [this](const std::string& id) { return !IsClaimed(id); }) ||
      (!hasClaimFinishReward && currentIsHideIndex > 0) ||
      std::ranges::any_of(weekRewardDic, [this](const auto& chest) {
        return GetWeekTaskState(chest.first) == DailyTaskState::CanClaim;
      });
  HasRewardCanClaim(hasReward_);
}

std::vector<NewDailyTaskSystem::Goal> NewDailyTaskSystem::GetShowDailyTask() {
  CheckCurrentIsHideIndex();
  std::vector<Goal> shown;
  // Counts through the indexes so that the goals come out in the order of their groups. An index
  // without goals is skipped.
  for (int32_t group = 0; group <= currentIsHideIndex; ++group)
    if (const auto* const goals = dailyTaskDicByIsHide.Find(group))
      shown.insert(shown.end(), goals->begin(), goals->end());
  return shown;
}

// The order of the checks matters. A claimed goal is usually still in `completeTaskList`, so
// `Claimed` has to be tested first. A reached goal of a hidden group is reported as `CanClaim`,
// not as `Lock`. Any other id has to be one of today's goals, since it is looked up with `At`.
NewDailyTaskSystem::DailyTaskState NewDailyTaskSystem::GetDailyTaskState(const std::string& goalID) const {
  if (IsClaimed(goalID)) return DailyTaskState::Claimed;
  if (Contains(completeTaskList, goalID)) return DailyTaskState::CanClaim;
  return dailyTaskDic.At(goalID)->isHide > currentIsHideIndex ? DailyTaskState::Lock
                                                              : DailyTaskState::InProgress;
}

NewDailyTaskSystem::DailyTaskState NewDailyTaskSystem::GetWeekTaskState(int32_t score) const {
  if (Contains(hasClaimWeekList, score)) return DailyTaskState::Claimed;
  // The exact score is enough: a chest for 50 points is in progress at 49 and can be claimed at
  // 50.
  return weekPoint < score ? DailyTaskState::InProgress : DailyTaskState::CanClaim;
}

// Calculates from the present counters, whereas `CanClaimDailyReward` relies on the list made by
// the last `CheckHasTaskComplete`.
bool NewDailyTaskSystem::CanClaim(const std::string& goalID) const {
  const Goal* const goal = dailyTaskDic.Find(goalID);
  return goal && !IsClaimed(goalID) && IsReached(**goal);
}
bool NewDailyTaskSystem::CanClaimDailyReward(const std::string& goalID) const {
  return Contains(completeTaskList, goalID) && !IsClaimed(goalID) && dailyTaskDic.Has(goalID);
}
bool NewDailyTaskSystem::CanClaimFinishReward() {
  CheckCurrentIsHideIndex();
  // `finialRewardNeed` is the size of group 0. The index rises above 0 only if a group has been
  // fully claimed and there is a further group to show.
  return !hasClaimFinishReward && std::ssize(hasClaimDailyList) >= finialRewardNeed && currentIsHideIndex > 0;
}
// Doesn't look at the points; `TryClaimWeekReward` checks them separately through
// `GetWeekTaskState`.
bool NewDailyTaskSystem::CanClaimWeekReward(int32_t score) const {
  return !Contains(hasClaimWeekList, score) && weekRewardDic.Has(score);
}

// Takes the last entry as the highest score, so the entries have to be in ascending order. Returns
// -1 if there are no chests.
int32_t NewDailyTaskSystem::GetWeekMaxScore() const {
  return weekRewardDic.Empty() ? -1 : weekRewardDic.EntryAt(weekRewardDic.Count() - 1).first;
}

// --- Claims --------------------------------------------------------------------------------

void NewDailyTaskSystem::TryClaimDailyReward(const std::string& goalID, Vec3 startWorldPos,
                                             const Callback& callback) {
  if (!IsDailyTaskOpen || !CanClaimDailyReward(goalID)) return;
  // Holds its own share of the goal, which keeps it valid even if `dailyTaskDic` is replaced
  // during the calls below.
  const Goal goal = dailyTaskDic.At(goalID);
  Grant(goal->taskReward, "dailyTask_Daily", startWorldPos);
  AddTo(weekPoint, goal->weekPoints);
  BattlePassSystem::Instance().AddBattlePassScore(goal->weekPoints);
  // Recorded before the steps below: `TrackClaim` counts this claim too, and
  // `CheckHasTaskComplete` must no longer see the goal as claimable. The week's points are already
  // added, so a chest that they open is noticed in the same check.
  hasClaimDailyList.push_back(goal->goalID);
  TrackClaim(lastDailyConfigName, hasClaimDailyList.size(), dailyTaskDic.Count());
  CheckCurrentIsHideIndex();
  CheckHasTaskComplete();
  SaveData(false);
  if (callback) callback();
}

void NewDailyTaskSystem::TryClaimStageReward(Vec3 startWorldPos, const Callback& callback) {
  if (!IsDailyTaskOpen || !CanClaimFinishReward()) return;
  Grant(finialReward, "dailyTask_Stage", startWorldPos);
  // Set before saving, so that the saved record can't offer the reward again.
  hasClaimFinishReward = true;
  SaveData(false);
  CheckHasTaskComplete();
  if (callback) callback();
}

void NewDailyTaskSystem::TryClaimWeekReward(int32_t score, Vec3 startWorldPos, const Callback& callback) {
  // Checks the points again, since a panel that is just closing may still show the chests of the previous
  // week.
  const bool isReached = GetWeekTaskState(score) == DailyTaskState::CanClaim;
  if (!IsDailyTaskOpen || !isReached || !CanClaimWeekReward(score)) return;
  Grant(weekRewardDic.At(score), "dailyTask_Week", startWorldPos);
  hasClaimWeekList.push_back(score);
  SaveData(false);
  CheckHasTaskComplete();
  TrackClaim("daily_goals_week", hasClaimWeekList.size(), weekRewardDic.Count());
  if (callback) callback();
}

void NewDailyTaskSystem::AddWeekPoints(int32_t points) {
  // `AddTo` stops at the limits of the type instead of overflowing.
  AddTo(weekPoint, points);
  SaveData(false);
}

}  // namespace tansy
