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

/// The task that the player finished last, and those that it opened, for the screens that
/// point at them.
class TaskLastAndNewState {
 public:
  explicit TaskLastAndNewState(Ref<UserModel> itsUser) : user(itsUser) {}

  /// Stays when `LastCompleteTask` is cleared.
  std::string lastCompleteTaskNotNull;
  /// Where a screen showed it in its list; -1 for nowhere.
  int32_t LastCompleteTaskUiIndex = -1;

  const std::string& LastCompleteTask() const { return lastCompleteTask; }
  /// The tasks that it opened are those of now.
  void SetLastCompleteTask(const std::string& id);
  const std::vector<std::string>& NewUnlockedTask() const { return newUnLockedTask; }
  void AddNewUnlockedTask(const std::string& taskKey) { newUnLockedTask.push_back(taskKey); }
  /// A screen has new tasks to point at.
  bool WillHasAnimation() const { return !newUnLockedTask.empty(); }

  void SetTaskStateAndAddNewTask(const osprey::game::TaskInfo& taskInfo);
  void ClearTaskLastAndNewState();
  void Reset();
  TaskLastAndNewState Copy() const;

  CustomJSONObject SerializeToJson() const;
  /// What the tables don't know any more is forgotten.
  void DeserializeFromJson(const CustomJSONObject& json, UserDataDeserializeType type);

 private:
  std::string lastCompleteTask;
  std::vector<std::string> newUnLockedTask;
  Ref<UserModel> user;
};

}  // namespace tansy
