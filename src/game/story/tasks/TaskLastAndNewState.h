#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/Ref.h"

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

  /// Stays when `lastCompleteTask` is cleared.
  std::string lastCompleteTaskNotNull;
  std::string lastCompleteTask;
  /// Where a screen showed it in its list; -1 for nowhere.
  int32_t lastCompleteTaskUiIndex = -1;
  std::vector<std::string> newUnLockedTask;
  Ref<UserModel> user;

  /// A screen has new tasks to point at.
  bool WillHasAnimation() const { return !newUnLockedTask.empty(); }
  void SetTaskStateAndAddNewTask(const osprey::game::TaskInfo& taskInfo);
  void Reset();
};

}  // namespace tansy
