#pragma once

#include <cstdint>

namespace tansy {

/// Levels that the player has reached but not yet seen celebrated. They are saved, so that a celebration
/// missed because the game ended is shown after the next start.
class LevelFeasts {
 public:
  /// Queues `UIPanel_LevelUp` for each level that was not celebrated in the last run. Called once, after the
  /// start.
  static void ShowMissed();
  /// Removes a level. Called when its panel is shown.
  static void SetSeen(int32_t level);
  /// Removes all levels. Called when another saved game replaces this one.
  static void Clear();
};

}  // namespace tansy
