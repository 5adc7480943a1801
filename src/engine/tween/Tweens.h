#pragma once

#include <vector>

namespace tansy {

struct TweenRun;

/// Keeps and moves every running tween. The engine's tween pass; game code uses Tween.
class Tweens {
 public:
  static void Advance(float seconds, float unscaledSeconds);

  /// One that moves from the next frame on.
  static TweenRun& New();
  /// In the order in which they were made, so that the youngest on a value wins.
  /// Some may have ended. Calls can add to it, so walks go by index.
  static const std::vector<TweenRun*>& Running();
  /// Some ended or joined a sequence: the pass tidies up after them.
  static void SomeLeft();
};

}  // namespace tansy
