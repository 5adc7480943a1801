#pragma once

namespace tansy {

/// Moves every running tween. The engine's tween pass.
class Tweens {
 public:
  static void Advance(float seconds, float unscaledSeconds);
};

}  // namespace tansy
