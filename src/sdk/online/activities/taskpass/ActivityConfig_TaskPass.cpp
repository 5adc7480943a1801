/*
 * Reads the pass from JSON: its dates, its tasks with their stars, and its track of rewards by
 * position. `TaskIDs_ByType` is built along with `TaskConfigs`, so that tasks can be found by type
 * and target as well as by ID.
 */
#include <algorithm>

#include "sdk/online/activities/taskpass/Activity_TaskPass.h"

namespace tansy::Osprey::Activity::TaskPass {

ActivityConfig_TaskPass::ActivityConfig_TaskPass(const std::string& text) {
  Load("The configuration of the task pass", text, [this](const Json& json) { Read(json); });
}

void ActivityConfig_TaskPass::Read(const Json& json) {
  TryReadDate(json["start"], StartDate);
  TryReadDate(json["end"], EndDate);
  Cycle = Number(json["cycle"]);
  PayID = Number(json["pay_id"]);
  for (const Json& task : json["tasks"].Elements()) ReadTask(task);
  ReadPass(json["pass"]);
  LoadState = ActivityModuleState::Success;
}

void ActivityConfig_TaskPass::ReadTask(const Json& json) {
  TaskConfig task = ReadRecord<TaskConfig>(json);
  if (task.Type.empty()) return;
  for (int32_t star = 1; star <= std::ssize(task.Stars); ++star)
    if (const Json* const level = json["stars"].Find(std::to_string(star))) {
      task.Stars[static_cast<size_t>(star - 1)] = ReadRecord<TaskConfig::StarInfo>(*level);
      // Ends as the highest star found. With stars 1 and 3, `MaxStar` is 3, and star 2 keeps its
      // default values.
      task.MaxStar = star;
    }
  TaskIDs_ByType[task.Type][task.Target].push_back(task.TaskID);
  TaskConfigs.Add(task.TaskID, task);
}

void ActivityConfig_TaskPass::ReadPass(const Json& json) {
  constexpr int32_t mostPositions = 100;
  json.Members();  // Throws if there is no track of rewards.
  int32_t needBefore = 0;
  for (int32_t position = 1; position <= mostPositions; ++position) {
    const Json* const found = json.Find(std::to_string(position));
    if (!found) continue;
    PassConfig pass = ReadRecord<PassConfig>(*found);
    pass.Position = position;
    pass.Rewards.SetSourceAndTarget("TaskPass", "");
    pass.Need_points = std::max(pass.Need_points, 0);
    // `Need_points` is a running total, and `Tier_points` is the step from the position before:
    // totals of 10 and 25 give steps of 10 and 15. Positions without `need_points` don't affect
    // the next step.
    if (found->Find("need_points"))
      pass.Tier_points = pass.Need_points - std::exchange(needBefore, pass.Need_points);
    PassConfigs.Add(position, pass);
  }
}

}  // namespace tansy::Osprey::Activity::TaskPass
