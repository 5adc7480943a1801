#pragma once

#include <cstdint>

namespace tansy {

class Component;

/// What the engine's animation pass moves: figures, animators and particles. Each
/// wakes when it has something to do and is visited until it has come to rest, so
/// that what rests costs nothing. The pass itself is Interface::Animate.
class Animated {
 protected:
  ~Animated() = default;

  /// The next passes visit it, while its component is active.
  void Wake();
  /// The same for something that begins now: its time runs from the next frame on, as
  /// that of tweens does.
  void WakeAnew();
  virtual Component& Self() = 0;

  /// Whether its time runs on while the game's is slowed down or stands still.
  bool unscaledTime_ = false;

 private:
  friend class Interface;
  /// Moves on. False when there is nothing more to do.
  virtual bool Animate(float seconds) = 0;

  bool awake_ = false;
  int64_t firstFrame_ = -1;
};

}  // namespace tansy
