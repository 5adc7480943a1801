#pragma once

#include <string>

namespace tansy {

/// Shows what the story's tasks have built on the map. The map object of a task has the id of the task, and
/// its look 0 is the repaired one.
class BuiltLooks {
 public:
  /// Gives the task's object its repaired look immediately, unless it already has one. Needed if the task's
  /// cut scene is missing or ended early.
  static void Show(const std::string& taskId);
  /// Gives the objects of all finished tasks their repaired look in the user model. Called after a saved game
  /// was loaded. A repaired look is missing if the game was saved after the end of the task, but before its
  /// cut scene changed the look. If the cut scene of a task was cut off and comes again, the task's object
  /// stays a ruin until then.
  static void Recover();
};

}  // namespace tansy
