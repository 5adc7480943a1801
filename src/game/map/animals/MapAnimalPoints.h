#pragma once

#include "engine/core/Component.h"

namespace tansy {

/// A point on the map around which an animal can rest.
class MapAnimalPoint : public Component {
 public:
  /// Returns a random position around the point, in world coordinates.
  virtual Vec3 GetRandomPosition() const = 0;
};

/// A point for birds. They sit on the ground around it, between an inner and an outer ellipse.
class MapBirdPoint : public MapAnimalPoint {
 public:
  Vec3 minRadius{0}, maxRadius{0};

  /// Whether birds sit around the point. If false, they sit right on it.
  bool Jumpable() const { return glm::length(maxRadius) > 0; }
  Vec3 GetRandomPosition() const override;

  HAS_MEMBERS(MapBirdPoint)
};

/// A point at a flower, for butterflies and bees. The point lies in front of the flower, so that the flower
/// doesn't hide the animal.
class MapFlowerPoint : public MapAnimalPoint {
 public:
  float radius = 0.3f;

  Vec3 GetRandomPosition() const override;

  HAS_MEMBERS(MapFlowerPoint)
};

class MapButterflyPoint : public MapFlowerPoint {};

class MapBeeFlyPoint : public MapFlowerPoint {
 public:
  /// Whether bees land here; if not, they hover.
  bool isIdlePoint = false;

  HAS_MEMBERS(MapBeeFlyPoint)
};

}  // namespace tansy
