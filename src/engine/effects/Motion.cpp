/*
 * Samples the curves of a motion into a pose, blends poses, and turns a pose into a
 * transformation. The longest curve sets the length of a motion, and from that an animation
 * without a length of its own gets one after loading.
 */
#include "engine/effects/Motion.h"

#include <algorithm>
#include <cmath>

namespace tansy {

Pose Pose::Towards(const Pose& other, float share) const {
  const auto mix = [share](const auto& a, const auto& b) { return a + (b - a) * share; };
  return {mix(place, other.place), mix(angle, other.angle), mix(scale, other.scale), mix(alpha, other.alpha)};
}

Affine Pose::Placement() const {
  const float turn = glm::radians(angle), sine = std::sin(turn), cosine = std::cos(turn);
  return {Vec2(cosine, sine) * scale.x, Vec2(-sine, cosine) * scale.y, Vec2(place)};
}

Pose Motion::At(float time) const {
  // A missing scale or alpha curve must count as 1, because these values are multiplied; 0 would
  // make the part vanish.
  const auto factor = [time](const Curve& curve) { return curve.Empty() ? 1 : curve.Evaluate(time); };
  return {{x.Evaluate(time), y.Evaluate(time), z.Evaluate(time)},
          angle.Evaluate(time),
          Vec2(factor(scaleX), factor(scaleY)) * factor(scale),
          factor(alpha)};
}

float Motion::Length() const {
  float length = 0;
  for (const Curve* curve : {&x, &y, &z, &angle, &scale, &scaleX, &scaleY, &alpha})
    length = std::max(length, curve->Length());
  return length;
}

void Animation::OnAfterLoad() {
  // A length given in the data wins, even if it is shorter than the motions.
  if (length > 0) return;
  length = 0;
  for (const auto& [part, motion] : parts) length = std::max(length, motion.Length());
}

}  // namespace tansy
