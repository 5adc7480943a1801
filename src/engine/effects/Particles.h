#pragma once

#include <memory>
#include <vector>

#include "engine/graphics/Sprite.h"
#include "engine/ui/Renderer.h"

namespace tansy {

/// Many small sprites that fly, turn, grow and fade. Works in the world and,
/// below a canvas, in the interface.
class Particles final : public Renderer {
 public:
  void Play();
  /// No new particles; `clear` removes those in the air too.
  void Stop(bool clear = false);
  void Pause();
  bool IsPlaying() const { return playing_; }
  /// Whether new particles come while it plays.
  bool Emitting() const { return emitting_; }
  void SetEmitting(bool emitting) { emitting_ = emitting; }
  /// Nothing is in the air and nothing more will come.
  bool HasStopped() const;

  float StartSize() const { return startSize_; }
  void SetStartSize(float size) { startSize_ = size; }
  /// Stretches each particle along its flight.
  float LengthScale() const { return lengthScale_; }
  void SetLengthScale(float scale) { lengthScale_ = scale; }

  void OnActivate() override;
  void Paint(Painter& painter) override;
  /// Called by the engine's animation pass.
  void Advance(float seconds);

  DERIVED_MEMBERS(Particles, Renderer, sprite_, playOnStart_, looping_, duration_, rate_, burst_, lifetime_, startSize_, endSize_, speed_,
                  spread_, direction_, gravity_, spin_, lengthScale_, radius_, endColor_)

 private:
  struct Particle {
    Vec2 place, velocity;
    float age, lifetime, size, angle, spin;
  };

  std::shared_ptr<const Sprite> sprite_;
  bool playOnStart_ = true;
  bool looping_ = false;
  /// Seconds during which particles come.
  float duration_ = 1;
  /// Particles a second, and at once when it begins.
  float rate_ = 10;
  int burst_ = 0;
  float lifetime_ = 1;
  float startSize_ = 1;
  /// As a share of the start size.
  float endSize_ = 1;
  float speed_ = 1;
  /// Degrees around the direction, which itself counts from the right upwards.
  float spread_ = 360;
  float direction_ = 90;
  float gravity_ = 0;
  float spin_ = 0;
  float lengthScale_ = 1;
  float radius_ = 0;
  Color endColor_{1, 1, 1, 0};

  bool playing_ = false;
  bool emitting_ = true;
  float time_ = 0;
  float owed_ = 0;
  std::vector<Particle> particles_;
};

}  // namespace tansy
