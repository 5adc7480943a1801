#pragma once

#include <cmath>

namespace tansy {

/// A value that is pulled towards a target as by a spring. It moves in the same way at every frame rate.
struct Spring {
  /// Speed of the oscillation in radians per second.
  float frequency = 20;
  /// How quickly the oscillation ends: from 0, which swings forever, to just below 1, which barely
  /// overshoots.
  float damping = 0.98f;
  float value = 0;
  float speed = 0;

  void Advance(float target, float seconds) {
    const float fade = damping * frequency;
    const float swing = frequency * std::sqrt(1 - damping * damping);
    const float cosine = std::cos(swing * seconds), sine = std::sin(swing * seconds) / swing;
    const float left = std::exp(-fade * seconds);
    const float distance = value - target;
    value = target + left * (distance * cosine + (speed + fade * distance) * sine);
    speed = left * (speed * cosine - (fade * speed + frequency * frequency * distance) * sine);
  }
  /// Ends the movement and returns true if the remaining distance and speed are
  /// too small to see. `visible` is the smallest distance that can be seen.
  bool StopIfNear(float target, float visible) {
    if (std::abs(value - target) > visible || std::abs(speed) > visible * frequency) return false;
    value = target;
    speed = 0;
    return true;
  }
};

}  // namespace tansy
