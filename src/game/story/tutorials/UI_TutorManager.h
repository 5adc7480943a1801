#pragma once

namespace tansy {

/// Runs the tutorials that lead the player through the panels.
class UI_TutorManager {
 public:
  /// There are none yet.
  static bool IsTutoring() { return false; }
};

}  // namespace tansy
