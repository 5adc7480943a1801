#include "game/map/animals/MapAnimalPoints.h"

#include <cmath>

#include "base/Random.h"
#include "engine/core/Node.h"

namespace tansy {

COMPONENT(MapBirdPoint)
MEMBERS_OF(MapBirdPoint, minRadius, maxRadius)
MEMBERS_OF(MapFlowerPoint, radius)
COMPONENT(MapButterflyPoint)
COMPONENT(MapBeeFlyPoint)
DERIVED_MEMBERS_OF(MapBeeFlyPoint, MapFlowerPoint, isIdlePoint)

namespace {

/// Returns a random direction, at most 57 degrees from straight up. So an animal never sits below its point.
Vec2 SomeWay() {
  const float angle = Random::Real(-1, 1);
  return {std::sin(angle), std::cos(angle)};
}

}  // namespace

Vec3 MapBirdPoint::GetRandomPosition() const {
  if (!Jumpable()) return GetNode().Position();
  const Vec2 way =
      SomeWay() * Vec2(Random::Real(minRadius.x, maxRadius.x), Random::Real(minRadius.z, maxRadius.z));
  // Animals higher on the map are farther from the camera, so z changes by as much as y.
  return GetNode().Position() + Vec3(way, way.y);
}

Vec3 MapFlowerPoint::GetRandomPosition() const {
  return GetNode().Position() + Vec3(SomeWay() * (radius > 0 ? Random::Real(0, radius) : 0.0f), 0);
}

}  // namespace tansy
