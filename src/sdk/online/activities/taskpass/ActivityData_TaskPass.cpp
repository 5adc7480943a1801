/*
 * Saves and loads the progress of the pass: payment, points, tasks and collected rewards.
 * `LoadFromLocal` and `SaveToLocal` must agree on the keys and formats, and `SavePayPass` changes
 * the two payment keys without a loaded object.
 */
#include <algorithm>

#include "base/Numbers.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "sdk/foundation/core/SavedRecord.h"
#include "sdk/online/activities/taskpass/Activity_TaskPass.h"

namespace tansy::Osprey::Activity::TaskPass {

using SaveData::SavedRecord;
using SaveData::SaveUtils;

namespace {

constexpr const char* VersionKey = "A_TaskPass_Version";
constexpr const char* EndKey = "A_TaskPass_EndDate";
constexpr const char* PayCountKey = "A_TaskPass_TotalPayCount";
constexpr const char* IsPayKey = "A_TaskPass_IsPay";
constexpr const char* PointsKey = "A_TaskPass_Points";
constexpr const char* TasksKey = "A_TaskPass_TaskDatas";
constexpr const char* CollectedKey = "A_TaskPass_CollectedPass";

using Kind = ActivityField::Kind;
// `SaveToLocal` writes each of these keys; one left out here would not be exchanged with the
// cloud.
constexpr ActivityField Fields[] = {
    {VersionKey, Kind::Int}, {EndKey, Kind::Text},   {PayCountKey, Kind::Int},  {IsPayKey, Kind::Bool},
    {PointsKey, Kind::Int},  {TasksKey, Kind::Text}, {CollectedKey, Kind::Text}};

}  // namespace

Json ActivityData_TaskPass::GetLocalDataForCloudData() {
  return ActivityDataBase::GetLocalDataForCloudData(Fields);
}
void ActivityData_TaskPass::SetCloudDataToLocalData(const Json& record) {
  ActivityDataBase::SetCloudDataToLocalData(Fields, record);
}

void ActivityData_TaskPass::LoadFromLocal() {
  *this = {};
  EndDate = SavedDate(EndKey);
  // Negative saved numbers are raised to 0, here and for the points and stars below.
  totalPayCount = std::max(SaveUtils::GetInt(PayCountKey), 0);
  isPay = SaveUtils::GetBool(IsPayKey);
  points = std::max(SaveUtils::GetInt(PointsKey), 0);
  std::vector<TaskData> tasks;
  SavedRecord::Load(TasksKey, tasks);
  for (TaskData& task : tasks) {
    task.finishStar = std::max(task.finishStar, 0);
    // The tasks are saved as a plain list, so the map is rebuilt from the ID inside each record. A
    // record without an ID can't be assigned and is dropped.
    if (!task.id.empty()) taskDatas.Set(task.id, task);
  }
  ReadNumbers(SaveUtils::GetString(CollectedKey), collectedPass);
  LoadState = ActivityModuleState::Success;
}

void ActivityData_TaskPass::SaveToLocal() {
  std::vector<TaskData> tasks;
  for (const auto& [id, task] : taskDatas) tasks.push_back(task);
  SaveUtils::SetInt(VersionKey, DataVersion());
  SaveUtils::SetString(EndKey, EndDate.GeneralText());
  SaveUtils::SetInt(PayCountKey, totalPayCount);
  SaveUtils::SetBool(IsPayKey, isPay);
  SaveUtils::SetInt(PointsKey, points);
  SavedRecord::Save(TasksKey, tasks);
  SaveUtils::SetString(CollectedKey, NumbersText(collectedPass));
}

// Records a purchase directly in the saved data. It adds to the saved count, not to a member, and
// the next `LoadFromLocal` picks up both values.
void ActivityData_TaskPass::SavePayPass() {
  // Adding 1.0 makes the sum a `double`, which avoids an integer overflow.
  SaveUtils::SetInt(PayCountKey, Truncate(SaveUtils::GetInt(PayCountKey) + 1.0));
  SaveUtils::SetBool(IsPayKey, true);
}

}  // namespace tansy::Osprey::Activity::TaskPass
