#pragma once

#include "engine/core/Component.h"

namespace tansy {

/// A place of the map where an animal can be: somewhere around its point.
class MapAnimalPoint : public Component {
 public:
  /// In the world.
  virtual Vec3 GetRandomPosition() const = 0;
};

/// For birds, which sit on the ground, within a ring.
class MapBirdPoint : public MapAnimalPoint {
 public:
  Vec3 minRadius{0}, maxRadius{0};

  bool Jumpable() const { return glm::length(maxRadius) > 0; }
  Vec3 GetRandomPosition() const override;

  HAS_MEMBERS(MapBirdPoint)
};

/// A flower, or whatever else can be sat on. It stands in front of its thing, and so does who comes.
class MapFlowerPoint : public MapAnimalPoint {
 public:
  float radius = 0.3f;

  Vec3 GetRandomPosition() const override;

  HAS_MEMBERS(MapFlowerPoint)
};

class MapButterflyPoint : public MapFlowerPoint {};

class MapBeeFlyPoint : public MapFlowerPoint {
 public:
  /// Bees sit down here; elsewhere they hover.
  bool isIdlePoint = false;

  HAS_MEMBERS(MapBeeFlyPoint)
};

}  // namespace tansy
