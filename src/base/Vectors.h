#pragma once

#include <glm/gtc/quaternion.hpp>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <glm/vec4.hpp>

namespace tansy {

using Vec2 = glm::vec2;
using Vec3 = glm::vec3;
using Vec4 = glm::vec4;
using Quaternion = glm::quat;

/// Red, green, blue and alpha from 0 to 1.
struct Color {
  float r = 1, g = 1, b = 1, a = 1;

  constexpr Color() = default;
  constexpr Color(float red, float green, float blue, float alpha = 1)
      : r(red), g(green), b(blue), a(alpha) {}
  constexpr Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
  friend constexpr bool operator==(const Color&, const Color&) = default;
  constexpr Color operator*(const Color& o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }

  static const Color White;
  static const Color Black;
  static const Color Clear;
};
inline constexpr Color Color::White{1, 1, 1, 1};
inline constexpr Color Color::Black{0, 0, 0, 1};
inline constexpr Color Color::Clear{0, 0, 0, 0};

/// A rectangle that is not rotated, given by its lower-left corner and its size.
struct Area {
  float x = 0, y = 0, width = 0, height = 0;

  constexpr float Right() const { return x + width; }
  constexpr float Top() const { return y + height; }
  constexpr Vec2 Center() const { return {x + width / 2, y + height / 2}; }
  constexpr bool Contains(Vec2 point) const {
    return point.x >= x && point.x < x + width && point.y >= y && point.y < y + height;
  }
  friend constexpr bool operator==(const Area&, const Area&) = default;
};

/// Whether two vectors are at most 0.00001 apart, the tolerance of the engine.
inline bool Near(Vec2 a, Vec2 b) {
  const Vec2 d = a - b;
  return d.x * d.x + d.y * d.y < 1e-10f;
}
inline bool Near(Vec3 a, Vec3 b) {
  const Vec3 d = a - b;
  return d.x * d.x + d.y * d.y + d.z * d.z < 1e-10f;
}

}  // namespace tansy
