/*
 * Turns a beam towards its end and stretches its particles over time. `CreateRender` places the
 * object and starts the beam with `RunTo`; `OnFrame` then lengthens it, and aims again in every
 * frame if there is a target.
 */
#include "toolkit/components/LaserRay.h"

#include <algorithm>
#include <cmath>

#include "base/Numbers.h"
#include "engine/core/Clock.h"

namespace tansy {

COMPONENT(LaserRay)
MEMBERS_OF(LaserRay, render, showTime, distance, target)

namespace {

/// Returns the angle between `way` and straight up, in degrees.
float AngleFromUp(Vec2 way) {
  const float length = glm::length(way);
  // A vector of almost no length has no direction, so it counts as pointing up. The clamp keeps
  // rounding errors out of `acos`, which returns NaN beyond -1 and 1.
  return length < 1e-15f ? 0 : glm::degrees(std::acos(std::clamp(way.y / length, -1.0f, 1.0f)));
}

}  // namespace

float LaserRay::PointAlong(Vec2 way) const {
  const float angle = AngleFromUp(way);
  // `acos` doesn't tell left from right, so `way.x` decides the sign: (1, 0) gives -90 degrees and
  // (-1, 0) gives 90.
  GetNode().SetLocalEuler({0, 0, way.x > 0 ? -angle : angle});
  // A vector of length 3 gives 5.6.
  return glm::length(way) * 1.12f / 0.6f;
}

Ref<SceneObject> LaserRay::CreateRender(Ref<Node> parent, Vec3 startPos, Vec3 endPos, float showTime,
                                        Ref<SceneObject> go, Ref<SceneObject> target) {
  Node& node = go->GetNode();
  node.SetParent(parent, Keep::Local);
  node.SetLocalPosition(startPos);
  const Ref<LaserRay> ray = go->GetOrAdd<LaserRay>();
  const float distance = ray->PointAlong(Vec2(endPos));
  ray->RunTo(go->GetInChildren<Particles>(Search::All), showTime, distance);
  if (target) ray->setTarget(target);
  return go;
}

void LaserRay::RunTo(Ref<Particles> particles, float seconds, float length) {
  render = particles;
  showTime = seconds;
  distance = length;
  // Restarts the growth if the beam was already running.
  passTime = 0;
  if (render) render->SetLengthScale(0);
}

void LaserRay::OnFrame() {
  if (!render) return;
  if (target) {
    const Vec3 place = target->GetNode().Position();
    const Ref<Node> parent = GetNode().Parent();
    // `PointAlong` needs the vector from the start of the beam to the target, so the position of the beam is
    // subtracted.
    distance = PointAlong(Vec2((parent ? parent->ToLocal(place) : place) - GetNode().LocalPosition()));
  }
  passTime += Clock::Dt();
  render->SetLengthScale(ToShare(Progress()) * distance);
}

}  // namespace tansy
