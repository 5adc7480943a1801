#pragma once

#include <cstdint>

namespace tansy {

class Component;

/// Base of everything that the engine's animation pass, Interface::Animate, moves: figures, animators and
/// particles. Each is visited only while it has something to do, so that resting ones cost nothing.
class Animated {
 protected:
  ~Animated() = default;

  /// Has the animation pass call `Animate` in each frame, until that returns false or the component is
  /// inactive.
  void Wake();
  /// Like `Wake`, for an animation that starts now: its time runs from the next frame on, like that of
  /// tweens.
  void WakeAnew();
  virtual Component& Self() = 0;

  /// Whether the animation ignores the game's time scale.
  bool unscaledTime_ = false;

 private:
  friend class Interface;
  /// Advances by `seconds`. Returns false when there is nothing more to do.
  virtual bool Animate(float seconds) = 0;

  bool awake_ = false;
  int64_t firstFrame_ = -1;
};

}  // namespace tansy
