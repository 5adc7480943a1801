#pragma once

#include <cstdint>

namespace tansy {

/// The levels that the player has reached, but whose celebration they have not seen yet. The levels are
/// saved: if the game ends before a celebration, it is shown after the next start.
class LevelFeasts {
 public:
  /// Queues `UIPanel_LevelUp` for each level whose celebration was missed in the last game session. Called
  /// once, after the start.
  static void ShowMissed();
  /// Removes a level. Called when `UIPanel_LevelUp` shows it.
  static void SetSeen(int32_t level);
  /// Removes all levels. Called when another saved game replaces this one.
  static void Clear();
};

}  // namespace tansy
