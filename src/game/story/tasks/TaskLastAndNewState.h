#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/Ref.h"
#include "game/story/user/IDataModel.h"

namespace tansy {

class UserModel;
namespace osprey::game {
class TaskInfo;
}

/// The task that the player finished last, and the tasks that it opened, for screens that highlight them. The
/// user model updates it, but no screen reads it. Unused by this game.
class TaskLastAndNewState {
 public:
  explicit TaskLastAndNewState(Ref<UserModel> itsUser) : user(itsUser) {}

  /// Id of the task that was finished last. Unlike `LastCompleteTask()`, it is kept by
  /// `ClearTaskLastAndNewState`.
  std::string lastCompleteTaskNotNull;
  /// Index that the last finished task had in the list of tasks on the screen; -1 if it wasn't in the list.
  int32_t LastCompleteTaskUiIndex = -1;

  const std::string& LastCompleteTask() const { return lastCompleteTask; }
  /// Sets the last finished task, and finds the open tasks that were waiting for it. If the id is empty,
  /// `NewUnlockedTask` stays unchanged.
  void SetLastCompleteTask(const std::string& id);
  const std::vector<std::string>& NewUnlockedTask() const { return newUnLockedTask; }
  void AddNewUnlockedTask(const std::string& taskKey) { newUnLockedTask.push_back(taskKey); }
  /// Whether there are newly opened tasks that a screen should highlight.
  bool WillHasAnimation() const { return !newUnLockedTask.empty(); }

  void SetTaskStateAndAddNewTask(const osprey::game::TaskInfo& taskInfo);
  void ClearTaskLastAndNewState();
  void Reset();
  TaskLastAndNewState Copy() const;

  CustomJSONObject SerializeToJson() const;
  /// Reads the saved state. Resets everything instead if `type` is `ServerOverride`, or if the table of tasks
  /// lacks the last finished task.
  void DeserializeFromJson(const CustomJSONObject& json, UserDataDeserializeType type);

 private:
  std::string lastCompleteTask;
  std::vector<std::string> newUnLockedTask;
  Ref<UserModel> user;
};

}  // namespace tansy
