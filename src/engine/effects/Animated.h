#pragma once

#include <cstdint>

namespace tansy {

class Component;

/// Base of the components that Interface::Animate advances once per frame: skeletal animations, animators and
/// particles. Each is visited only while it has something to do, so that the ones at rest cost nothing.
class Animated {
 protected:
  ~Animated() = default;

  /// Makes the engine call `Animate` once per frame, until `Animate` returns false or the component is
  /// inactive.
  void Wake();
  /// Like `Wake`, for an animation that has just started: it first advances in the next frame, not in the
  /// current one.
  void WakeAnew();
  virtual Component& Self() = 0;

  /// Whether the animation ignores the game's time scale.
  bool unscaledTime_ = false;
  /// How often the animation advances, in times per second; 0 means in every frame. Slow movements, such as
  /// that of smoke, look the same with 15, and half as many frames have to be painted for them.
  float framesPerSecond_ = 0;

 private:
  friend class Interface;
  /// Advances the animation by `seconds`. Returns false when there is nothing more to do.
  virtual bool Animate(float seconds) = 0;

  bool awake_ = false;
  int64_t firstFrame_ = -1;
  /// Seconds since the animation last advanced.
  float waited_ = 0;
};

}  // namespace tansy
