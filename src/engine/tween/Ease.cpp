/*
 * Maps the elapsed time of a movement to its progress. Easing::Of picks an entry from a constant
 * table that is indexed by the number of the ease. Each entry wraps a raw formula in Exact, which
 * answers times at or beyond the ends itself and calls the formula only in between. The formulas
 * can also be called directly, without these exact ends. Nothing here keeps state between calls.
 */
#include "engine/tween/Ease.h"

#include <cmath>
#include <iterator>

namespace tansy {

namespace {

constexpr float Pi = 3.1415927f;
constexpr float HalfPi = 1.5707964f;
// Makes BackIn negative until t reaches 1.70158 / 2.70158, about 0.63, with a lowest value near
// -0.1. BackOut mirrors this above 1.
constexpr float Overshoot = 1.70158f;
// About 1.525 times Overshoot. BackInOut halves the height of its swings, so it needs the larger
// value to go beyond the ends by the same 0.1.
constexpr float InOutOvershoot = 2.5949094f;

/// Returns 2 to the power of `exponent`, calculated in double precision.
float PowerOf2(float exponent) { return static_cast<float>(std::pow(2.0, exponent)); }

}  // namespace

float Easing::SineIn(float t) { return 1 - std::cos(t * HalfPi); }
float Easing::SineOut(float t) { return std::sin(t * HalfPi); }
float Easing::SineInOut(float t) { return -0.5f * (std::cos(Pi * t) - 1); }

float Easing::QuadIn(float t) { return t * t; }
float Easing::QuadOut(float t) { return -t * (t - 2); }
// Both halves work on doubled time and meet at 0.5. For t = 0.75, u is 1.5 and the second half
// gives -0.5 * (0.5 * -1.5 - 1) = 0.875.
float Easing::QuadInOut(float t) {
  const float u = 2 * t;
  return u < 1 ? 0.5f * u * u : -0.5f * ((u - 1) * (u - 3) - 1);
}

float Easing::CubicIn(float t) { return t * t * t; }
float Easing::CubicOut(float t) { return CubicIn(t - 1) + 1; }
float Easing::CubicInOut(float t) {
  const float u = 2 * t;
  return u < 1 ? 0.5f * CubicIn(u) : 0.5f * (CubicIn(u - 2) + 2);
}

float Easing::QuartIn(float t) { return t * t * t * t; }
// An even power loses the sign of t - 1, so the result is negated here. The odd powers in CubicOut
// and QuintOut keep the sign and only need 1 added.
float Easing::QuartOut(float t) { return -(QuartIn(t - 1) - 1); }
float Easing::QuartInOut(float t) {
  const float u = 2 * t;
  return u < 1 ? 0.5f * QuartIn(u) : -0.5f * (QuartIn(u - 2) - 2);
}

float Easing::QuintIn(float t) { return t * t * t * t * t; }
float Easing::QuintOut(float t) { return QuintIn(t - 1) + 1; }
float Easing::QuintInOut(float t) {
  const float u = 2 * t;
  return u < 1 ? 0.5f * QuintIn(u) : 0.5f * (QuintIn(u - 2) + 2);
}

// Without the 0.001, the curve would start near 0.00098, which is 2 to the power of -10. The
// subtraction also lowers the end to 0.999, which Exact replaces with 1.
float Easing::ExpoIn(float t) { return t == 0 ? 0 : PowerOf2(10 * (t - 1)) - 0.001f; }
float Easing::ExpoOut(float t) { return t == 1 ? 1 : 1 - PowerOf2(-10 * t); }
float Easing::ExpoInOut(float t) {
  const float u = 2 * t;
  return u < 1 ? 0.5f * PowerOf2(10 * (u - 1)) : 0.5f * (2 - PowerOf2(-10 * (u - 1)));
}

// Needs t of at most 1: beyond that, the root has a negative argument and gives NaN.
float Easing::CircIn(float t) { return -(std::sqrt(1 - t * t) - 1); }
float Easing::CircOut(float t) { return std::sqrt(1 - (t - 1) * (t - 1)); }
float Easing::CircInOut(float t) {
  const float u = 2 * t;
  return u < 1 ? 0.5f * CircIn(u) : 0.5f * (std::sqrt(1 - (u - 2) * (u - 2)) + 1);
}

float Easing::BackIn(float t) { return t * t * ((Overshoot + 1) * t - Overshoot); }
float Easing::BackOut(float t) {
  const float v = t - 1;
  return v * v * ((Overshoot + 1) * v + Overshoot) + 1;
}
float Easing::BackInOut(float t) {
  const float u = 2 * t, v = u - 2;
  return u < 1 ? 0.5f * u * u * ((InOutOvershoot + 1) * u - InOutOvershoot)
               : 0.5f * v * v * ((InOutOvershoot + 1) * v + InOutOvershoot) + 1;
}

float Easing::BounceTime(float t) {
  // The value bounces in four arcs, each smaller than the last. `end` is the time at which an arc ends,
  // `middle` the time of its lowest value, and `height` that value.
  static constexpr struct {
    double end;
    float middle, height;
  } Arcs[] = {{1 / 2.75, 0, 0},
              {2 / 2.75, 1.5f / 2.75f, 0.75f},
              {2.5 / 2.75, 2.25f / 2.75f, 0.9375f},
              {2, 2.625f / 2.75f, 0.984375f}};
  // The last arc's end of 2 stops the search, so even a t beyond 1 stays within the array.
  const auto* arc = Arcs;
  while (t >= arc->end && arc->end < 2) ++arc;
  // The factor is 2.75 squared, which makes neighbouring arcs meet at 1. For t = 0.5, the second
  // arc applies: 7.5625 * 0.0455 * 0.0455 + 0.75 is about 0.766.
  return 7.5625f * (t - arc->middle) * (t - arc->middle) + arc->height;
}
float Easing::BounceIn(float t) { return 1 - BounceTime(1 - t); }
// The first half is BounceIn and the second BounceTime, each at double speed and half height.
float Easing::BounceInOut(float t) {
  return t < 0.5f ? 0.5f * (1 - BounceTime(1 - 2 * t)) : 0.5f * BounceTime(2 * t - 1) + 0.5f;
}

float Easing::ElasticIn(float t, float period) {
  if (t == 0 || t == 1) return t;
  const float v = t - 1;
  // The shift by a quarter period puts the sine at -1 when v is 0, so the curve arrives at 1 on a
  // crest of the swing.
  return static_cast<float>(-(std::pow(2.0, 10 * v) * std::sin((v - period / 4) * Pi * 2 / period)));
}
float Easing::ElasticOut(float t, float period) {
  if (t == 0 || t == 1) return t;
  return static_cast<float>(std::pow(2.0, -10 * t) * std::sin((t - period / 4) * Pi * 2 / period) + 1);
}
float Easing::ElasticInOut(float t, float period) {
  if (t == 0 || t == 1) return t;
  // Avoids a division by zero below. Eases from Of don't get here with 0, since Exact passes 0.3.
  if (period == 0) period = 0.45000002f;
  const double v = 2 * t - 1;
  const double swing = std::sin((v - period / 4) * Pi * 2 / period);
  return static_cast<float>(v < 0 ? -0.5 * std::pow(2.0, 10 * v) * swing
                                  : 0.5 * std::pow(2.0, -10 * v) * swing + 1);
}

// --- Exact ends ----------------------------------------------------------------

namespace {

template <float (*Formula)(float)>
float Exact(float t) {
  return t <= 0 ? 0 : t >= 1 ? 1 : Formula(t);
}
// For formulas with a period. A function pointer carries no default arguments, so the period must
// be given here.
template <float (*Formula)(float, float)>
float Exact(float t) {
  return t <= 0 ? 0 : t >= 1 ? 1 : Formula(t, 0.3f);
}

float Linear(float t) { return t; }

/// The formulas of all eases, in the order of the enumeration `Ease`.
constexpr Easing::Function Functions[] = {
    Exact<Easing::QuadOut>,      Exact<Linear>,
    Exact<Easing::SineIn>,       Exact<Easing::SineOut>,
    Exact<Easing::SineInOut>,    Exact<Easing::QuadIn>,
    Exact<Easing::QuadOut>,      Exact<Easing::QuadInOut>,
    Exact<Easing::CubicIn>,      Exact<Easing::CubicOut>,
    Exact<Easing::CubicInOut>,   Exact<Easing::QuartIn>,
    Exact<Easing::QuartOut>,     Exact<Easing::QuartInOut>,
    Exact<Easing::QuintIn>,      Exact<Easing::QuintOut>,
    Exact<Easing::QuintInOut>,   Exact<Easing::ExpoIn>,
    Exact<Easing::ExpoOut>,      Exact<Easing::ExpoInOut>,
    Exact<Easing::CircIn>,       Exact<Easing::CircOut>,
    Exact<Easing::CircInOut>,    Exact<Easing::BackIn>,
    Exact<Easing::BackOut>,      Exact<Easing::BackInOut>,
    Exact<Easing::ElasticIn>,    Exact<Easing::ElasticOut>,
    Exact<Easing::ElasticInOut>, Exact<Easing::BounceIn>,
    Exact<Easing::BounceOut>,    Exact<Easing::BounceInOut>,
};
// Checks only the number of entries, and only while InOutBounce is the last ease. Two swapped
// entries would go unnoticed.
static_assert(std::size(Functions) == static_cast<size_t>(Ease::InOutBounce) + 1);

}  // namespace

Easing::Function Easing::Of(Ease ease) {
  // Templates may contain an invalid number for an ease. Use the default ease then.
  const size_t index = static_cast<size_t>(ease);
  // A negative number becomes a huge index in the conversion and so also ends up at entry 0.
  return Functions[index < std::size(Functions) ? index : 0];
}

}  // namespace tansy
