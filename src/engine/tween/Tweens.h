#pragma once

#include <vector>

namespace tansy {

struct TweenRun;

/// Owns and updates all running tweens. For the engine; game code uses `Tween`.
class Tweens {
 public:
  static void Advance(float seconds, float unscaledSeconds);

  /// Creates a tween, which moves from the next frame on.
  static TweenRun& New();
  /// Returns the running tweens in order of creation. If two tweens change one value, the later one is
  /// updated last and wins. The list may contain tweens that have ended. Callbacks can add tweens, so loops
  /// must use an index.
  static const std::vector<TweenRun*>& Running();
  /// Makes the next update remove the tweens that have ended or joined a sequence.
  static void RequestCleanup();
};

}  // namespace tansy
