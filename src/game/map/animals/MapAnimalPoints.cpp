#include "game/map/animals/MapAnimalPoints.h"

#include <cmath>

#include "base/Random.h"
#include "engine/core/Node.h"

namespace tansy {

COMPONENT(MapBirdPoint)
MEMBERS_OF(MapBirdPoint, minRadius, maxRadius)
COMPONENT(MapButterflyPoint)
MEMBERS_OF(MapButterflyPoint, radius)
COMPONENT(MapBeeFlyPoint)
MEMBERS_OF(MapBeeFlyPoint, radius, isIdlePoint)

Vec3 MapAnimalPoint::Around(float radiusX, float radiusZ) const {
  const float angle = Random::Real(-1, 1), away = std::cos(angle) * radiusZ;
  return GetNode().Position() + Vec3(std::sin(angle) * radiusX, away, away);
}

Vec3 MapBirdPoint::GetRandomPosition() const {
  if (!Jumpable()) return GetNode().Position();
  return Around(Random::Real(minRadius.x, maxRadius.x), Random::Real(minRadius.z, maxRadius.z));
}

Vec3 MapButterflyPoint::GetRandomPosition() const {
  const float away = radius > 0 ? Random::Real(0, radius) : 0;
  return Around(away, away);
}

Vec3 MapBeeFlyPoint::GetRandomPosition() const {
  const float away = radius > 0 ? Random::Real(0, radius) : 0;
  return Around(away, away);
}

}  // namespace tansy
