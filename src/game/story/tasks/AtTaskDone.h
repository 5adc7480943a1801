#pragma once

#include <functional>

#include "base/Registered.h"

namespace tansy {

struct TaskItem;

/// What a feature does when the player has finished a task of the story, before the town shows it.
struct TaskStep {
  int turn = 0;
  std::function<void(const TaskItem& task)> take;
};
using AtTaskDone = Registered<TaskStep>;

}  // namespace tansy
