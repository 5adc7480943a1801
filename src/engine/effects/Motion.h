#pragma once

#include <string>

#include "engine/graphics/Affine.h"
#include "engine/tween/Curve.h"

namespace tansy {

/// Position, angle, scale and opacity of an animated part, such as a limb. They are relative to the part's
/// set-up pose, which it has without any animation. The angle is in degrees.
struct Pose {
  Vec3 place{0, 0, 0};
  float angle = 0;
  Vec2 scale{1, 1};
  float alpha = 1;
  MEMBERS(Pose, place, angle, scale, alpha)

  /// Combines both poses: places and angles add up, scales and alphas multiply.
  Pose operator*(const Pose& other) const {
    return {place + other.place, angle + other.angle, scale * other.scale, alpha * other.alpha};
  }
  /// Returns a mix of both poses: this pose at 0, `other` at 1.
  Pose Towards(const Pose& other, float share) const;
  /// Returns the transformation from the part's own coordinates to those of its parent.
  Affine Placement() const;
};

/// How one part moves during an animation: a curve over time, in seconds, for each value that changes.
struct Motion {
  Curve x, y, z, angle, scale, scaleX, scaleY, alpha;
  MEMBERS(Motion, x, y, z, angle, scale, scaleX, scaleY, alpha)

  Pose At(float time) const;
  /// Time of the last key, in seconds.
  float Length() const;
};

/// The motions of all parts that an animation moves.
struct Animation {
  /// Duration in seconds. If the data gives none, loading sets it to the length of the longest motion.
  float length = 0;
  OrderedMap<std::string, Motion> parts;
  MEMBERS(Animation, length, parts)

  void OnAfterLoad();
};

}  // namespace tansy
