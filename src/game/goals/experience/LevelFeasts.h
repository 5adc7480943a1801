#pragma once

#include <cstdint>

namespace tansy {

/// Levels that the player has reached without having seen them celebrated. They are saved: if the game ends
/// before `UIPanel_LevelUp` has come, it comes with the next start.
class LevelFeasts {
 public:
  /// Queues a panel for each level that the last run has not celebrated. Called once, after the start.
  static void ShowMissed();
  /// Called when the panel of a level comes.
  static void SetSeen(int32_t level);
  /// Called when another town takes the place of this one.
  static void Clear();
};

}  // namespace tansy
