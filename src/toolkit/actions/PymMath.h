#pragma once

#include "base/Vectors.h"

namespace tansy::Tamsinkit::Actions {

/// Unused by this game.
class PymMathHelper {
 public:
  static float Sin(float radians);
  static float Cos(float radians);
  static constexpr double ToDegrees(double radians) { return radians * 57.29577951308232; }
  static constexpr double ToRadians(double degrees) { return degrees * 0.017453292519943295; }
  static constexpr float Lerp(float a, float b, float amount) { return a + (b - a) * amount; }
  /// Interpolates between two whole numbers, and truncates the result toward zero.
  static constexpr int Lerp(int a, int b, float amount) {
    return static_cast<int>(static_cast<float>(a) + static_cast<float>(b - a) * amount);
  }
  /// Limits a value to a range. If `min` is above `max`, returns `min`.
  template <class T>
  static constexpr T Clamp(T value, T min, T max) {
    value = value < max ? value : max;
    return value > min ? value : min;
  }
};

/// Calculates points on curves. Unused by this game.
class PymSplineMath {
 public:
  static float CubicBezier(float a, float b, float c, float d, float t);
  static float QuadBezier(float a, float b, float c, float t);
  /// Returns a point of a cardinal spline: `t` goes from 0 at `p1` to 1 at `p2`. `p0` and `p3` are the points
  /// of the spline before `p1` and after `p2`. `tension` goes from 0 (the roundest curve) to 1 (a straight
  /// line).
  static Vec3 ZellCardinalSplineAt(Vec3 p0, Vec3 p1, Vec3 p2, Vec3 p3, float tension, float t);
};

}  // namespace tansy::Tamsinkit::Actions
