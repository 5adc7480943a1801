#pragma once

#include "base/Vectors.h"

namespace tansy {

/// A transformation of the plane that moves, rotates, scales and skews, here called a placement. It turns the
/// vector (1, 0) into `right`, the vector (0, 1) into `up`, and the point (0, 0) into `origin`.
struct Affine {
  Vec2 right{1, 0};
  Vec2 up{0, 1};
  Vec2 origin{0, 0};

  Vec2 operator()(Vec2 point) const { return origin + right * point.x + up * point.y; }
  /// Returns a placement that applies `inner` first, then this one.
  Affine operator*(const Affine& inner) const {
    return {right * inner.right.x + up * inner.right.y, right * inner.up.x + up * inner.up.y,
            (*this)(inner.origin)};
  }
  float Determinant() const { return right.x * up.y - right.y * up.x; }
  /// Returns the placement that undoes this one. The determinant must not be 0.
  Affine Inverse() const {
    const float scale = 1 / Determinant();
    const Affine turned{{up.y * scale, -right.y * scale}, {-up.x * scale, right.x * scale}, {0, 0}};
    return {turned.right, turned.up, -turned(origin)};
  }
  static Affine Scale(float x, float y) { return {{x, 0}, {0, y}, {0, 0}}; }
  static Affine Shift(Vec2 by) { return {{1, 0}, {0, 1}, by}; }
  friend bool operator==(const Affine&, const Affine&) = default;
};

}  // namespace tansy
