/*
 * Simulates and paints a limited number of particles. Play fills a count of due particles, and
 * each call of Animate first moves the particles in the air, drops those past their lifetime, and
 * then emits new ones from that count. Paint derives size, colour and direction from each
 * particle's age and velocity, so these are not stored per frame. The random values depend only on
 * the running number of the particle.
 */
#include "engine/effects/Particles.h"

#include <algorithm>
#include <cmath>

#include "engine/core/SceneObject.h"
#include "engine/core/Screen.h"
#include "engine/graphics/Painter.h"

namespace tansy {

COMPONENT(Particles)
DERIVED_MEMBERS_OF(Particles, Renderer, sprite_, playOnStart_, looping_, duration_, burst_, rate_, lifetime_,
                   startSize_, endSize_, speed_, drag_, gravity_, direction_, spread_, radius_, spin_,
                   lengthScale_, endColor_, framesPerSecond_)

namespace {

/// The maximum number of particles alive at one time.
constexpr size_t Most = 400;
/// Fractions of a particle's life: it grows until `Grown` and fades from `Fading` on.
constexpr float Grown = 0.15f, Fading = 0.5f;

Vec2 DirectionOf(float degrees) { return {std::cos(glm::radians(degrees)), std::sin(glm::radians(degrees))}; }

Color Mix(Color a, Color b, float share) {
  return {std::lerp(a.r, b.r, share), std::lerp(a.g, b.g, share), std::lerp(a.b, b.b, share),
          std::lerp(a.a, b.a, share)};
}

}  // namespace

// --- Control -------------------------------------------------------------------------

void Particles::OnActivate() {
  if (playOnStart_) Play();
}

void Particles::Play() {
  // A paused effect only resumes here, keeping its time and due count. In all other cases the
  // emission starts over with a new burst.
  if (!std::exchange(paused_, false)) {
    begun_ = true;
    time_ = 0;
    dueCount_ = static_cast<float>(burst_);
    WakeAnew();
  }
  Wake();
}

void Particles::Stop(bool clear) {
  begun_ = paused_ = false;
  if (clear) particles_.clear();
  Wake();
}

// A stopped effect must not become paused, or the next Play would merely clear the flag instead of
// starting it.
void Particles::Pause() { paused_ = !HasStopped(); }

// --- Flight ----------------------------------------------------------------------------

bool Particles::Animate(float seconds) {
  if (paused_) return false;
  Move(seconds);
  if (begun_) Emit(seconds);
  GetNode().LookChanged();
  return !HasStopped();
}

void Particles::Move(float seconds) {
  // Exponential decay makes the loss of speed independent of the frame rate: two frames of half
  // the length keep the same share as one. With a drag of 3, about 5% is left after a second.
  const float kept = std::exp(-drag_ * seconds);
  for (Particle& particle : particles_) {
    particle.age += seconds;
    particle.velocity = particle.velocity * kept - Vec2(0, gravity_ * seconds);
    particle.place += particle.velocity * seconds;
    particle.angle += particle.spin * seconds;
  }
  std::erase_if(particles_, [](const Particle& particle) { return particle.age >= particle.lifetime; });
}

void Particles::Emit(float seconds) {
  // Counts only the part of the frame that lies within the duration. At rate 10 with 0.05 seconds
  // left, a frame of 0.1 seconds adds 0.5, not 1.
  dueCount_ += rate_ * std::min(seconds, duration_ - time_);
  time_ += seconds;
  if (time_ >= duration_) {
    time_ = 0;
    begun_ = looping_;
    if (looping_) dueCount_ += static_cast<float>(burst_);
  }
  // Whole particles are taken off the count even if emitting is off or the limit is reached. They
  // are dropped, not made up for later in a sudden burst.
  const float due = std::floor(dueCount_);
  dueCount_ -= due;
  if (!emitting_) return;
  for (float i = 0; i < due && particles_.size() < Most; ++i) Add();
}

float Particles::RandomBetween(uint32_t kind, float from, float to) const {
  // Leaves room for eight kinds per particle, so kinds must stay below 8 to keep their numbers
  // distinct from those of the next particle.
  uint32_t bits = (madeCount_ * 8 + kind) * 0x9E3779B1u;
  bits = (bits ^ bits >> 15) * 0x85EBCA6Bu;
  bits = (bits ^ bits >> 13) * 0xC2B2AE35u;
  // The upper 24 bits fit a float exactly and give a share from 0 to just below 1.
  return std::lerp(from, to, static_cast<float>(bits >> 8) / (1 << 24));
}

void Particles::Add() {
  ++madeCount_;
  // Each start direction follows from the previous one by a turn of the golden ratio. This spreads the
  // directions evenly, however many particles there are.
  const double turn = madeCount_ * 0.6180339887498949;
  // With direction 90 and spread 360, the first particle has the fraction 0.618 and starts at
  // about 132 degrees.
  const float angle = direction_ + (static_cast<float>(turn - std::floor(turn)) - 0.5f) * spread_;
  // The same factor scales the lifetime: an average of 0.8 seconds becomes 0.56 to 1.04.
  const float size = RandomBetween(0, 0.7f, 1.3f);
  // The square root spreads the start places evenly over the disc; without it they would crowd
  // around the centre.
  particles_.push_back(
      {.place = DirectionOf(RandomBetween(1, 0, 360)) * radius_ * std::sqrt(RandomBetween(2, 0, 1)),
       .velocity = DirectionOf(angle) * speed_ * RandomBetween(3, 0.35f, 1),
       .age = 0,
       .lifetime = lifetime_ * size,
       .size = size,
       .angle = 0,
       .spin = RandomBetween(4, -spin_, spin_)});
}

// --- Painting --------------------------------------------------------------------------

void Particles::Paint(Painter& painter) {
  if (particles_.empty()) return;
  TintOwn(painter);
  // Tint and placement are read once before the loop, because each particle sets its own relative
  // to these and not to the previous particle's.
  const Color tint = painter.CurrentTint();
  const float scale = GetRect() ? 1 : 1 / Screen::UnitsPerWorld;
  const Affine placement = painter.Placement() * Affine::Scale(scale, scale);
  const float shape = sprite_ && sprite_->area.height > 0 ? sprite_->area.width / sprite_->area.height : 1;
  for (const Particle& particle : particles_) {
    const float life = particle.age / particle.lifetime;
    // Particles have size 0 at birth and reach full growth after 15% of their life, quickly at
    // first and then more gently.
    const float grown = life < Grown ? std::sin(life / Grown * glm::half_pi<float>()) : 1;
    const float size = startSize_ * particle.size * grown * std::lerp(1.0f, endSize_, life);
    // Stretched particles point in the direction in which they fly. If they don't move, they point in the
    // start direction.
    const bool isStretched = lengthScale_ != 1;
    const Vec2 flight = glm::dot(particle.velocity, particle.velocity) > 1e-6f
                            ? glm::normalize(particle.velocity)
                            : DirectionOf(direction_);
    const Vec2 right = isStretched ? flight : DirectionOf(particle.angle);
    painter.SetPlacement(placement * Affine{right, {-right.y, right.x}, particle.place});
    // The colour stays unchanged for the first half of the life; at 75% it is halfway to the end
    // colour.
    painter.SetTint(tint * Mix(Color::White, endColor_, std::max(life - Fading, 0.0f) / (1 - Fading)));
    // Only the width is stretched, not the left edge, so the extra length lies ahead of the
    // particle. Size 40 with length scale 3 and a square sprite reaches from -20 to 100.
    const Area area{-size * shape / 2, -size / 2, size * shape * lengthScale_, size};
    if (sprite_)
      painter.Picture(sprite_->texture, sprite_->area, area);
    else
      painter.Box(area, {.radius = size / 2, .shadow = {1, 1, 1, 0.35f}, .shadowBlur = size * 0.4f});
  }
}

}  // namespace tansy
