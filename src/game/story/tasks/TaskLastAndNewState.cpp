/*
 * Tracks the task finished last and works out which tasks it opened. The list of opened tasks
 * isn't saved: `SetLastCompleteTask` rebuilds it from the task table and the user's current
 * statuses, both after a task and on loading. Those statuses therefore have to be up to date
 * before either call.
 */
#include "game/story/tasks/TaskLastAndNewState.h"

#include "game/story/tasks/TaskConfig.h"
#include "game/story/tasks/TaskInfo.h"
#include "game/story/user/UserModel.h"

namespace tansy {

void TaskLastAndNewState::SetLastCompleteTask(const std::string& id) {
  lastCompleteTask = id;
  if (id.empty()) return;
  newUnLockedTask.clear();
  for (const std::string& waited : TaskConfig::Current().GetEffectItems(id)) {
    const TaskStatus status = user->GetTaskInfo(waited)->status;
    // A waiting task can still be closed if it needs others too, and a finished one is no longer
    // new.
    if (status == TaskStatus::Active || status == TaskStatus::Build) AddNewUnlockedTask(waited);
  }
}

void TaskLastAndNewState::SetTaskStateAndAddNewTask(const osprey::game::TaskInfo& taskInfo) {
  // Clears first, so that the screen index of the previous task doesn't stay with the new one.
  ClearTaskLastAndNewState();
  SetLastCompleteTask(taskInfo.id);
  lastCompleteTaskNotNull = taskInfo.id;
}

void TaskLastAndNewState::ClearTaskLastAndNewState() {
  LastCompleteTaskUiIndex = -1;
  lastCompleteTask.clear();
  newUnLockedTask.clear();
}

void TaskLastAndNewState::Reset() {
  ClearTaskLastAndNewState();
  lastCompleteTaskNotNull.clear();
}

TaskLastAndNewState TaskLastAndNewState::Copy() const {
  TaskLastAndNewState copy = *this;
  copy.lastCompleteTaskNotNull.clear();
  return copy;
}

CustomJSONObject TaskLastAndNewState::SerializeToJson() const {
  CustomJSONObject json = CustomJSONObject::CreateDict();
  json.Set("lastCompleteTask", lastCompleteTask);
  json.Set("lastCompleteTaskUiIndex", LastCompleteTaskUiIndex);
  json.Set("lastCompleteTaskNotNull", lastCompleteTaskNotNull);
  return json;
}

void TaskLastAndNewState::DeserializeFromJson(const CustomJSONObject& json, UserDataDeserializeType type) {
  if (type == UserDataDeserializeType::ServerOverride) return Reset();
  if (!json) return;
  SetLastCompleteTask(json.GetString("lastCompleteTask", lastCompleteTask));
  LastCompleteTaskUiIndex = json.GetInt("lastCompleteTaskUiIndex", LastCompleteTaskUiIndex);
  lastCompleteTaskNotNull = json.GetString("lastCompleteTaskNotNull", lastCompleteTaskNotNull);
  // Covers saved data without this entry.
  if (lastCompleteTaskNotNull.empty()) lastCompleteTaskNotNull = lastCompleteTask;
  // An empty id counts as unknown too, since `TaskConfig` accepts no task without an id.
  if (!TaskConfig::Current().GetItem(lastCompleteTask)) Reset();
}

}  // namespace tansy
