#pragma once

namespace tansy {

/// Runs the tutorials that lead the player through the panels.
class UI_TutorManager {
 public:
  static bool IsTutoring();
};

}  // namespace tansy
