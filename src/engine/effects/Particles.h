#pragma once

#include <memory>
#include <vector>

#include "engine/effects/Animated.h"
#include "engine/ui/Renderer.h"

namespace tansy {

/// Many small sprites that fly, turn, grow and fade. Without any settings they burst
/// once out of the object's place. Works in the world and below a canvas; lengths are
/// units of the interface, so that one effect looks the same in both.
class Particles final : public Renderer, public Animated {
 public:
  /// Goes on after a pause, else begins anew; what is in the air stays.
  void Play();
  /// No new particles; `clear` removes those in the air too.
  void Stop(bool clear = false);
  void Pause();
  bool IsPlaying() const { return !paused_ && !HasStopped(); }
  /// Whether new particles come while it plays.
  bool Emitting() const { return emitting_; }
  void SetEmitting(bool emitting) { emitting_ = emitting; }
  /// Nothing is in the air and nothing more will come.
  bool HasStopped() const { return !begun_ && particles_.empty(); }

  float StartSize() const { return startSize_; }
  void SetStartSize(float size) { startSize_ = size; }
  /// Stretches each particle forward along its flight: 1 leaves it as it is.
  float LengthScale() const { return lengthScale_; }
  void SetLengthScale(float scale) { lengthScale_ = scale; }

  void OnActivate() override;
  void OnDeactivate() override { Stop(true); }
  void Paint(Painter& painter) override;

  HAS_MEMBERS(Particles)

 private:
  struct Particle {
    Vec2 place, velocity;
    float age, lifetime;
    /// As a share of the settings' size.
    float size;
    float angle, spin;
  };

  Component& Self() override { return *this; }
  bool Animate(float seconds) override;
  void Move(float seconds);
  void Emit(float seconds);
  void Add();
  /// Another value for each particle and kind. The game's random source is left alone, so
  /// that looks never change what it draws.
  float Vary(uint32_t kind, float from, float to) const;

  /// Round dots without one.
  std::shared_ptr<const Sprite> sprite_;
  bool playOnStart_ = true;
  /// Begins again and again.
  bool looping_ = false;
  /// Seconds during which particles come.
  float duration_ = 1;
  /// How many come at once as it begins, and then in each second.
  int burst_ = 16;
  float rate_ = 0;
  /// Seconds in the air.
  float lifetime_ = 0.8f;
  float startSize_ = 60;
  /// As a share of the start size.
  float endSize_ = 0.4f;
  /// Units a second as it starts, how quickly that dies away, and how much faster it
  /// falls in each second.
  float speed_ = 600;
  float drag_ = 3;
  float gravity_ = 300;
  /// Degrees from the right upwards, and how many around it.
  float direction_ = 90;
  float spread_ = 360;
  /// How far around the object's place they start.
  float radius_ = 0;
  /// Degrees a second, to either side.
  float spin_ = 120;
  float lengthScale_ = 1;
  /// What the colour has been multiplied with at the end.
  Color endColor_{1, 1, 1, 0};

  bool begun_ = false;
  bool paused_ = false;
  bool emitting_ = true;
  float time_ = 0;
  /// How many are due; the fraction waits for the next frame.
  float owed_ = 0;
  uint32_t made_ = 0;
  std::vector<Particle> particles_;
};

}  // namespace tansy
