#pragma once

#include "engine/core/Component.h"

namespace tansy {

/// A place of the map where an animal can be: somewhere around its point, in front of or behind it
/// rather than beside it.
class MapAnimalPoint : public Component {
 public:
  /// On the ground, in the world.
  virtual Vec3 GetRandomPosition() const = 0;

 protected:
  /// From the point along the ground: the way up the map leads away from the viewer, too.
  Vec3 Around(float radiusX, float radiusZ) const;
};

/// For birds, which sit within a ring.
class MapBirdPoint : public MapAnimalPoint {
 public:
  Vec3 minRadius{0}, maxRadius{0};

  bool Jumpable() const { return glm::length(maxRadius) > 0; }
  Vec3 GetRandomPosition() const override;

  HAS_MEMBERS(MapBirdPoint)
};

class MapButterflyPoint : public MapAnimalPoint {
 public:
  float radius = 0.3f;

  Vec3 GetRandomPosition() const override;

  HAS_MEMBERS(MapButterflyPoint)
};

class MapBeeFlyPoint : public MapAnimalPoint {
 public:
  float radius = 0.3f;
  /// Bees sit down here; elsewhere they hover.
  bool isIdlePoint = false;

  Vec3 GetRandomPosition() const override;

  HAS_MEMBERS(MapBeeFlyPoint)
};

}  // namespace tansy
