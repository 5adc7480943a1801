#pragma once

#include <memory>
#include <vector>

#include "engine/effects/Animated.h"
#include "engine/ui/Renderer.h"

namespace tansy {

/// Many small sprites that fly, turn, grow and fade. With the default settings they burst once from the
/// object's position. Works for objects of the world and for objects on a canvas. Lengths are in units of
/// the interface in both cases, so that an effect looks equally large in the world and on a canvas.
class Particles final : public Renderer, public Animated {
 public:
  /// Starts the effect, or continues it after a pause. Particles that are still in the air stay.
  void Play();
  /// Stops emitting particles. The ones in the air stay, unless `clear` is true.
  void Stop(bool clear = false);
  void Pause();
  bool IsPlaying() const { return !paused_ && !HasStopped(); }
  /// Whether new particles appear while it plays.
  bool IsEmitting() const { return emitting_; }
  void SetEmitting(bool emitting) { emitting_ = emitting; }
  /// Whether no particles are in the air and no more will come.
  bool HasStopped() const { return !begun_ && particles_.empty(); }

  float StartSize() const { return startSize_; }
  void SetStartSize(float size) { startSize_ = size; }
  /// Factor by which each particle is stretched along its direction of flight; 1 leaves it unchanged.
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
    /// Random factor for the size and the lifetime of this particle; 1 is average.
    float size;
    float angle, spin;
  };

  Component& Self() override { return *this; }
  bool Animate(float seconds) override;
  void Move(float seconds);
  void Emit(float seconds);
  void Add();
  /// Returns a pseudo-random value between `from` and `to` for the particle that is being added. `kind` is a
  /// different number for each property, such as size and speed, so that they vary independently. Doesn't use
  /// `Random`, so that effects never change the game's random results.
  float RandomBetween(uint32_t kind, float from, float to) const;

  /// The picture of a particle; null for a round dot.
  std::shared_ptr<const Sprite> sprite_;
  bool playOnStart_ = true;
  /// Whether the effect starts again after `duration_`.
  bool looping_ = false;
  /// Seconds during which new particles appear.
  float duration_ = 1;
  /// Number of particles that appear at the start.
  int burst_ = 16;
  /// Number of particles per second that appear after the start.
  float rate_ = 0;
  /// Average lifetime of the particles in seconds. Larger particles live longer than smaller ones.
  float lifetime_ = 0.8f;
  float startSize_ = 60;
  /// Size at the end of a particle's life, as a fraction of its start size.
  float endSize_ = 0.4f;
  /// Highest start speed in units per second.
  float speed_ = 600;
  /// How quickly particles lose speed; 0 keeps it.
  float drag_ = 3;
  /// Downward acceleration in units per second squared.
  float gravity_ = 300;
  /// Middle of the start directions in degrees. 0 points right, 90 up.
  float direction_ = 90;
  /// Angle in degrees that the start directions cover; 360 is all directions.
  float spread_ = 360;
  /// Greatest distance from the object's position at which particles start.
  float radius_ = 0;
  /// Highest rotation speed in degrees per second, in either direction.
  float spin_ = 120;
  float lengthScale_ = 1;
  /// The colour at the end of a particle's life, as a factor for its start colour.
  Color endColor_{1, 1, 1, 0};

  bool begun_ = false;
  bool paused_ = false;
  bool emitting_ = true;
  float time_ = 0;
  /// Number of particles still to emit; the fraction is carried over to the next frame.
  float dueCount_ = 0;
  uint32_t madeCount_ = 0;
  std::vector<Particle> particles_;
};

}  // namespace tansy
