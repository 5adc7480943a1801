#pragma once

#include <functional>

#include "base/Registered.h"

namespace tansy {

struct TaskItem;

/// A callback that a feature registers. Called when the player has finished a task of the story, before the
/// town shows the result. Callbacks with a lower `turn` are called first.
struct TaskStep {
  int turn = 0;
  std::function<void(const TaskItem& task)> take;
};
using AtTaskDone = Registered<TaskStep>;

}  // namespace tansy
