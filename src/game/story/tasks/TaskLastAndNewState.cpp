#include "game/story/tasks/TaskLastAndNewState.h"

#include "game/story/tasks/TaskConfig.h"
#include "game/story/tasks/TaskInfo.h"
#include "game/story/user/UserModel.h"

namespace tansy {

void TaskLastAndNewState::SetTaskStateAndAddNewTask(const osprey::game::TaskInfo& taskInfo) {
  Reset();
  lastCompleteTask = lastCompleteTaskNotNull = taskInfo.id;
  for (const std::string& waited : TaskConfig::Current().GetEffectItems(taskInfo.id)) {
    const TaskStatus status = user->GetTaskInfo(waited)->status;
    if (status == TaskStatus::Active || status == TaskStatus::Build) newUnLockedTask.push_back(waited);
  }
}

void TaskLastAndNewState::Reset() {
  lastCompleteTaskNotNull.clear();
  lastCompleteTask.clear();
  lastCompleteTaskUiIndex = -1;
  newUnLockedTask.clear();
}

}  // namespace tansy
