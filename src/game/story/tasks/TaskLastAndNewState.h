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

  /// The last finished task. `ClearTaskLastAndNewState` keeps it.
  std::string lastCompleteTaskNotNull;
  /// Index of the last finished task in a screen's list; -1 if it wasn't shown.
  int32_t LastCompleteTaskUiIndex = -1;

  const std::string& LastCompleteTask() const { return lastCompleteTask; }
  /// Also finds the tasks that it opened and that aren't finished yet. With an empty id, they stay as they
  /// are.
  void SetLastCompleteTask(const std::string& id);
  const std::vector<std::string>& NewUnlockedTask() const { return newUnLockedTask; }
  void AddNewUnlockedTask(const std::string& taskKey) { newUnLockedTask.push_back(taskKey); }
  /// Whether there are new tasks that a screen should highlight.
  bool WillHasAnimation() const { return !newUnLockedTask.empty(); }

  void SetTaskStateAndAddNewTask(const osprey::game::TaskInfo& taskInfo);
  void ClearTaskLastAndNewState();
  void Reset();
  TaskLastAndNewState Copy() const;

  CustomJSONObject SerializeToJson() const;
  /// Resets everything if the table of tasks lacks the last finished task.
  void DeserializeFromJson(const CustomJSONObject& json, UserDataDeserializeType type);

 private:
  std::string lastCompleteTask;
  std::vector<std::string> newUnLockedTask;
  Ref<UserModel> user;
};

}  // namespace tansy
