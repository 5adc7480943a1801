/*
 * Evaluates curves as sums of points whose weights add up to 1; the Bezier functions handle one
 * coordinate per call, the spline a whole vector.
 */
#include "toolkit/actions/PymMath.h"

#include <cmath>

namespace tansy::Tamsinkit::Actions {

float PymMathHelper::Sin(float radians) { return std::sin(radians); }
float PymMathHelper::Cos(float radians) { return std::cos(radians); }

float PymSplineMath::CubicBezier(float a, float b, float c, float d, float t) {
  const float u = 1 - t;
  return u * u * u * a + 3 * t * u * u * b + 3 * t * t * u * c + t * t * t * d;
}

float PymSplineMath::QuadBezier(float a, float b, float c, float t) {
  const float u = 1 - t;
  return u * u * a + 2 * t * u * b + t * t * c;
}

Vec3 PymSplineMath::ZellCardinalSplineAt(Vec3 p0, Vec3 p1, Vec3 p2, Vec3 p3, float tension, float t) {
  // Tension 0 gives s = 0.5. Tension 1 gives s = 0, which removes p0 and p3 from the sum.
  const float s = (1 - PymMathHelper::Clamp(tension, 0.0f, 1.0f)) / 2;
  const float t2 = t * t, t3 = t2 * t;
  const float b0 = s * (-t3 + 2 * t2 - t);
  const float b1 = s * (t2 - t3) + 2 * t3 - 3 * t2 + 1;
  const float b2 = s * (t3 - 2 * t2 + t) - 2 * t3 + 3 * t2;
  const float b3 = s * (t3 - t2);
  return p0 * b0 + p1 * b1 + p2 * b2 + p3 * b3;
}

}  // namespace tansy::Tamsinkit::Actions
