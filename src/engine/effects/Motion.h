#pragma once

#include <string>

#include "engine/graphics/Affine.h"
#include "engine/tween/Curve.h"

namespace tansy {

/// Where a part stands compared with its own place, and how it looks there.
struct Pose {
  Vec3 place{0, 0, 0};
  float angle = 0;
  Vec2 scale{1, 1};
  float alpha = 1;
  MEMBERS(Pose, place, angle, scale, alpha)

  /// Both changes together: places and angles add up, scales and alphas multiply.
  Pose operator*(const Pose& other) const {
    return {place + other.place, angle + other.angle, scale * other.scale, alpha * other.alpha};
  }
  /// From this one towards another.
  Pose Towards(const Pose& other, float share) const;
  /// From the part's units to those it stands in.
  Affine Placement() const;
};

/// How one part moves during an animation: a curve over its seconds for each value
/// that changes.
struct Motion {
  Curve x, y, z, angle, scale, scaleX, scaleY, alpha;
  MEMBERS(Motion, x, y, z, angle, scale, scaleX, scaleY, alpha)

  Pose At(float time) const;
  /// The time of the last key.
  float Length() const;
};

/// The motions of all parts that an animation moves.
struct Animation {
  /// In seconds; 0 takes the longest curve's.
  float length = 0;
  OrderedMap<std::string, Motion> parts;
  MEMBERS(Animation, length, parts)

  void OnAfterLoad();
};

}  // namespace tansy
