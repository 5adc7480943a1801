/*
 * Runs a pass in which tasks gather progress towards stars and a track of rewards can be unlocked
 * by paying. `ActivityData` is the saved truth, and `_taskPassInfo` is the view for display. The
 * methods named `Progress...` rebuild parts of this view from the configuration, and those named
 * `Refresh...` copy the changing progress into it. A change to the data therefore needs a save and
 * the matching refresh.
 */
#include "sdk/online/activities/taskpass/Activity_TaskPass.h"

#include "base/Numbers.h"
#include "sdk/foundation/core/TimerSystem.h"
#include "sdk/online/activities/ActivityUtils.h"

namespace tansy::Osprey::Activity::TaskPass {

using Timer::TimerSystem;

void Activity_TaskPass::InitActivity(const std::string& config) {
  ActivityConfig = ActivityConfig_TaskPass(config);
  if (ActivityConfig.LoadState != ActivityModuleState::Success) return SetInitState(ActivityConfig.LoadState);
  ActivityData.LoadFromLocal();
  TaskPassInfo& info = _taskPassInfo = {};
  const DateTime now = TimerSystem::ServerUtcNow();
  if (!ActivityUtils::TryCalculateActivityDate(now, ActivityConfig.StartDate, ActivityConfig.EndDate,
                                               ActivityConfig.Cycle, info.StartDate, info.EndDate))
    return SetInitState(ActivityModuleState::Closed);
  // Must come before the steps below, which copy the progress into the view and would otherwise
  // show that of a finished window.
  ResetActivity();
  ProgressCurrentTask();
  ProgressCurrentPass();
  RefreshCurrentPay();
  SetInitState(ActivityModuleState::Success);
  BeginAnewAt(ActivityData.EndDate);
}

void Activity_TaskPass::ResetActivity() {
  const bool isOver = TimerSystem::ServerUtcNow() > ActivityData.EndDate;
  if (!isOver && _taskPassInfo.EndDate == ActivityData.EndDate) return;
  if (isOver) {
    // The number of purchases outlives the window. Everything else, including `isPay`, starts
    // afresh, so the pass must be bought again.
    const int32_t payCount = ActivityData.totalPayCount;
    ActivityData = {};
    ActivityData.totalPayCount = payCount;
  }
  ActivityData.EndDate = _taskPassInfo.EndDate;
  ActivityData.SaveToLocal();
}

// Returns null unless the activity is ready, so callers must check the result.
const TaskPassInfo* Activity_TaskPass::GetCurrentInfo() const {
  return InitState() == ActivityModuleState::Success ? &_taskPassInfo : nullptr;
}

// --- The tasks ---------------------------------------------------------------------------------

void Activity_TaskPass::ProgressCurrentTask() {
  _taskPassInfo.CurrentTasks.Clear();
  for (const auto& [id, task] : ActivityConfig.TaskConfigs)
    _taskPassInfo.CurrentTasks.Set(id, {task.TaskID, task.Type, task.Target, task.Icon, task.Description});
  RefreshCurrentTask();
}

void Activity_TaskPass::RefreshCurrentTask() {
  _taskPassInfo.Points = ActivityData.points;
  _taskPassInfo.PayID = ActivityConfig.PayID;
  for (auto& [id, task] : _taskPassInfo.CurrentTasks) {
    // The IDs in `CurrentTasks` come from `TaskConfigs`, so the entry exists as long as
    // `ProgressCurrentTask` has run since the configuration was loaded.
    const ActivityConfig_TaskPass::TaskConfig& config = ActivityConfig.TaskConfigs.At(id);
    const ActivityData_TaskPass::TaskData* const data = ActivityData.taskDatas.Find(id);
    const auto aimAt = [&config, &task = task](int32_t star) {
      task.targetStar = star;
      // Star 0 occurs if a task has no stars: `MaxStar` is then 0, the task counts as finished,
      // and its target is empty.
      const auto level = star > 0 ? config.Stars[static_cast<size_t>(star - 1)]
                                  : ActivityConfig_TaskPass::TaskConfig::StarInfo();
      task.targtCount = level.targetCount;
      task.targetRewardPoint = level.point;
    };
    task.MaxStar = config.MaxStar;
    task.progress = data ? data->progress : 0;
    task.finishStar = data ? data->finishStar : 0;
    task.IsFinish = task.finishStar >= task.MaxStar;
    // A finished task keeps showing its last star.
    if (task.IsFinish) aimAt(task.MaxStar);
    // Finds the next star that the player can earn for the task. Stars without a target count in the
    // configuration are skipped.
    for (int32_t star = task.finishStar + 1; !task.IsFinish && star <= task.MaxStar; ++star)
      if (config.Stars[static_cast<size_t>(star - 1)].targetCount > 0) {
        // With target counts of 5, 0 and 20 and one finished star, star 2 is skipped and star 3
        // becomes the aim. `CanClaim` then needs a progress of 20.
        aimAt(star);
        break;
      }
    task.CanClaim = !task.IsFinish && task.progress >= task.targtCount;
  }
}

bool Activity_TaskPass::AddTaskFinishCount(const std::string& type, const std::string& target,
                                           int32_t count) {
  const auto* const byTarget = ActivityConfig.TaskIDs_ByType.Find(type);
  if (!byTarget) return false;
  // Becomes true if at least one task was counted. The `|=` below still calls the other overload
  // for every matching task, as it doesn't stop at the first success.
  bool isCounted = false;
  // Increases the progress of the tasks without a target, and of those with this `target`. If `target` is
  // empty, these are the same tasks. The set then has only one entry, so that nothing is counted twice.
  for (const std::string& one : OrderedSet<std::string>{"", target})
    if (const std::vector<std::string>* const ids = byTarget->Find(one))
      for (const std::string& id : *ids) isCounted |= AddTaskFinishCount(id, count);
  return isCounted;
}

bool Activity_TaskPass::AddTaskFinishCount(const std::string& taskID, int32_t count) {
  if (InitState() != ActivityModuleState::Success || !ActivityConfig.TaskConfigs.Has(taskID)) return false;
  // Creates the record on the first count; until then, `RefreshCurrentTask` finds none and shows
  // 0.
  ActivityData_TaskPass::TaskData& task = ActivityData.taskDatas[taskID];
  // The ID must be in the record itself, because the tasks are saved without their keys and
  // `LoadFromLocal` drops records with an empty ID.
  task.id = taskID;
  // Added as a `double`, so that a large `count` can't overflow the integer.
  task.progress = Truncate(static_cast<double>(task.progress) + count);
  ActivityData.SaveToLocal();
  RefreshCurrentTask();
  return true;
}

// --- The rewards of the pass -------------------------------------------------------------------

void Activity_TaskPass::ProgressCurrentPass() {
  _taskPassInfo.CurrentPass.Clear();
  for (const auto& [position, pass] : ActivityConfig.PassConfigs)
    _taskPassInfo.CurrentPass.Set(
        position, {position, pass.IsPayReward, pass.Need_points, pass.Tier_points, pass.Rewards});
  RefreshCurrentPass();
}

void Activity_TaskPass::RefreshCurrentPass() {
  for (auto& [position, pass] : _taskPassInfo.CurrentPass)
    pass.HasClaimed = ActivityData.collectedPass.Has(position);
}

void Activity_TaskPass::OnBuyPassComplete() {
  // A purchase can complete while the activity isn't ready. `ActivityData` may not hold the saved
  // progress then, and saving it could overwrite that progress, so just the payment keys are
  // changed.
  if (InitState() != ActivityModuleState::Success) return ActivityData_TaskPass::SavePayPass();
  ActivityData.isPay = true;
  ActivityData.totalPayCount = Truncate(ActivityData.totalPayCount + 1.0);
  ActivityData.SaveToLocal();
  RefreshCurrentPay();
}

// Must follow any change to `isPay` or `totalPayCount`, or the view keeps the old values.
void Activity_TaskPass::RefreshCurrentPay() {
  _taskPassInfo.IsPay = ActivityData.isPay;
  _taskPassInfo.payCounts = ActivityData.totalPayCount;
}

}  // namespace tansy::Osprey::Activity::TaskPass
