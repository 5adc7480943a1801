#pragma once

#include <string>

namespace tansy {

/// What the story has built on the map. The object of a task bears the task's id, and its look 0 is
/// the mended one.
class BuiltLooks {
 public:
  /// For a task whose cut scene is missing or was cut short: what it builds stands there at once.
  static void Show(const std::string& taskId);
  /// For a saved game that was read: a run may have ended, or another phone uploaded it, between a finished
  /// task and its new look.
  static void Recover();
};

}  // namespace tansy
