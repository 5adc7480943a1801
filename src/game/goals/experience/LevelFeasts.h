#pragma once

#include <cstdint>

namespace tansy {

/// The list of levels that the player has reached without seeing the celebration yet. The list is saved, so
/// that a celebration that the player missed because they quit the game is shown after the next start.
class LevelFeasts {
 public:
  /// Queues `UIPanel_LevelUp` for each level in the list. Called once, after the start of the game.
  static void ShowMissed();
  /// Removes a level from the list. Called when the player closes the `UIPanel_LevelUp` of this level.
  static void SetSeen(int32_t level);
  /// Forgets all celebrations that the player has missed. Called when their saved game is replaced by another
  /// one, usually from the cloud.
  static void Clear();
};

}  // namespace tansy
