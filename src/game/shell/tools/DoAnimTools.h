#pragma once

#include "base/Numbers.h"
#include "base/Vectors.h"

namespace tansy {

/// Calculates the paths of flying objects, such as an item that flies to its cell.
class DoAnimTools {
 public:
  /// Returns the position of a thrown object on its way from `start` to `end`. `t` is 0 at the start and 1 at
  /// the end. Halfway, the object is `height` above the straight line between them.
  static Vec3 Parabola(Vec3 start, Vec3 end, float height, float t) {
    Vec3 point = start + (end - start) * ToShare(t);
    point.y += 4 * height * (t - t * t);
    return point;
  }
  static Vec2 Parabola(Vec2 start, Vec2 end, float height, float t) {
    return Vec2(Parabola(Vec3(start, 0), Vec3(end, 0), height, t));
  }

  /// Returns a point on a curve from `p0` to `p2`. `t` is 0 at the start and 1 at the end. The curve bends
  /// towards `p1`, but doesn't reach it.
  static Vec2 Bezier(Vec2 p0, Vec2 p1, Vec2 p2, float t) {
    const float rest = 1 - t;
    return rest * rest * p0 + 2 * rest * t * p1 + t * t * p2;
  }
};

}  // namespace tansy
