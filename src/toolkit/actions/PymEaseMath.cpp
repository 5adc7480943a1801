/*
 * Turns linear progress t, which normally runs from 0 to 1, into eased progress, without keeping
 * any state between calls. In curves start slowly, Out curves end slowly, and InOut curves follow
 * an In shape up to t = 0.5 and an Out shape after it. Back and elastic curves leave the range 0
 * to 1 on the way, so a caller must not assume that results stay inside it.
 */
#include "toolkit/actions/PymEaseMath.h"

#include <cmath>

namespace tansy::Tamsinkit::Actions {

namespace {

constexpr float Pi = 3.1415927f;
constexpr float HalfPi = 1.5707964f;
constexpr float Overshoot = 1.70158f;
// This is 1.525 times `Overshoot`.
constexpr float InOutOvershoot = 2.5949094f;

/// Powers of 2 are taken in double precision.
float PowerOf2(float exponent) { return static_cast<float>(std::pow(2.0, exponent)); }

}  // namespace

float PymEaseMath::SineIn(float t) { return 1 - std::cos(t * HalfPi); }
float PymEaseMath::SineOut(float t) { return std::sin(t * HalfPi); }
float PymEaseMath::SineInOut(float t) { return -0.5f * (std::cos(Pi * t) - 1); }

float PymEaseMath::QuadIn(float t) { return t * t; }
float PymEaseMath::QuadOut(float t) { return -t * (t - 2); }
// u runs from 0 to 2, and the halves meet at 0.5. For t = 0.75, u is 1.5 and the result is -0.5 *
// (0.5 * -1.5 - 1) = 0.875.
float PymEaseMath::QuadInOut(float t) {
  const float u = 2 * t;
  return u < 1 ? 0.5f * u * u : -0.5f * ((u - 1) * (u - 3) - 1);
}

float PymEaseMath::CubicIn(float t) { return t * t * t; }
float PymEaseMath::CubicOut(float t) { return CubicIn(t - 1) + 1; }
float PymEaseMath::CubicInOut(float t) {
  const float u = 2 * t;
  return u < 1 ? 0.5f * CubicIn(u) : 0.5f * (CubicIn(u - 2) + 2);
}

float PymEaseMath::QuartIn(float t) { return t * t * t * t; }
// An even power loses the sign of t - 1, so the result is negated here, unlike in `CubicOut` and
// `QuintOut`.
float PymEaseMath::QuartOut(float t) { return -(QuartIn(t - 1) - 1); }
float PymEaseMath::QuartInOut(float t) {
  const float u = 2 * t;
  return u < 1 ? 0.5f * QuartIn(u) : -0.5f * (QuartIn(u - 2) - 2);
}

float PymEaseMath::QuintIn(float t) { return t * t * t * t * t; }
float PymEaseMath::QuintOut(float t) { return QuintIn(t - 1) + 1; }
float PymEaseMath::QuintInOut(float t) {
  const float u = 2 * t;
  return u < 1 ? 0.5f * QuintIn(u) : 0.5f * (QuintIn(u - 2) + 2);
}

float PymEaseMath::ExpoIn(float t) { return t == 0 ? 0 : PowerOf2(10 * (t - 1)) - 0.001f; }
// At t = 1 the formula would give 1 - 1/1024, so the exact end value is returned instead.
float PymEaseMath::ExpoOut(float t) { return t == 1 ? 1 : 1 - PowerOf2(-10 * t); }
float PymEaseMath::ExpoInOut(float t) {
  const float u = 2 * t;
  return u < 1 ? 0.5f * PowerOf2(10 * (u - 1)) : 0.5f * (2 - PowerOf2(-10 * (u - 1)));
}

// t must not exceed 1, or the root is taken of a negative number and the result is NaN.
float PymEaseMath::CircIn(float t) { return -(std::sqrt(1 - t * t) - 1); }
float PymEaseMath::CircOut(float t) { return std::sqrt(1 - (t - 1) * (t - 1)); }
float PymEaseMath::CircInOut(float t) {
  const float u = 2 * t;
  return u < 1 ? 0.5f * CircIn(u) : 0.5f * (std::sqrt(1 - (u - 2) * (u - 2)) + 1);
}

// Falls to about -0.1 near t = 0.42 before it rises to 1.
float PymEaseMath::BackIn(float t) { return t * t * ((Overshoot + 1) * t - Overshoot); }
float PymEaseMath::BackOut(float t) {
  const float v = t - 1;
  return v * v * ((Overshoot + 1) * v + Overshoot) + 1;
}
float PymEaseMath::BackInOut(float t) {
  const float u = 2 * t, v = u - 2;
  return u < 1 ? 0.5f * u * u * ((InOutOvershoot + 1) * u - InOutOvershoot) : 0.5f * v * v * ((InOutOvershoot + 1) * v + InOutOvershoot) + 1;
}

float PymEaseMath::BounceTime(float t) {
  // Four ever lower arcs: where each ends, where its middle lies, how high it stands.
  static constexpr struct {
    double end;
    float middle, height;
  } Arcs[] = {{1 / 2.75, 0, 0}, {2 / 2.75, 1.5f / 2.75f, 0.75f}, {2.5 / 2.75, 2.25f / 2.75f, 0.9375f}, {2, 2.625f / 2.75f, 0.984375f}};
  // The last end, 2, stops the search, so t = 1 uses the fourth arc. For t = 0.5 the second arc
  // gives 7.5625 * 0.04545² + 0.75 = 0.7656.
  const auto* arc = Arcs;
  while (t >= arc->end && arc->end < 2) ++arc;
  return 7.5625f * (t - arc->middle) * (t - arc->middle) + arc->height;
}
float PymEaseMath::BounceIn(float t) { return 1 - BounceTime(1 - t); }
float PymEaseMath::BounceInOut(float t) { return t < 0.5f ? 0.5f * (1 - BounceTime(1 - 2 * t)) : 0.5f * BounceTime(2 * t - 1) + 0.5f; }

float PymEaseMath::ElasticIn(float t, float period) {
  if (t == 0 || t == 1) return t;
  // v runs from -1 to 0, so the power grows from 1/1024 to 1. `period` is a divisor and must not
  // be 0.
  const float v = t - 1;
  return static_cast<float>(-(std::pow(2.0, 10 * v) * std::sin((v - period / 4) * Pi * 2 / period)));
}
float PymEaseMath::ElasticOut(float t, float period) {
  if (t == 0 || t == 1) return t;
  return static_cast<float>(std::pow(2.0, -10 * t) * std::sin((t - period / 4) * Pi * 2 / period) + 1);
}
float PymEaseMath::ElasticInOut(float t, float period) {
  if (t == 0 || t == 1) return t;
  if (period == 0) period = 0.45000002f;
  const double v = 2 * t - 1;
  // The shift by a quarter period makes the swing -1 at v = 0, so both branches give 0.5 there and
  // join without a jump.
  const double swing = std::sin((v - period / 4) * Pi * 2 / period);
  return static_cast<float>(v < 0 ? -0.5 * std::pow(2.0, 10 * v) * swing : 0.5 * std::pow(2.0, -10 * v) * swing + 1);
}

}  // namespace tansy::Tamsinkit::Actions
