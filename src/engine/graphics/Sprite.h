#pragma once

#include <memory>
#include <string>

#include "base/Members.h"
#include "base/Vectors.h"
#include "engine/graphics/Texture.h"

namespace tansy {

/// The part of a texture that one image shows.
struct Sprite {
  std::string name;
  std::shared_ptr<const Texture> texture;
  /// In pixels of the texture, from its lower left.
  Area area;
  /// The point that an object's position means, as a share of the area.
  Vec2 pivot{0.5f, 0.5f};
  /// How wide the edges are that a sliced image keeps unstretched: left, bottom, right, top.
  Vec4 border{0, 0, 0, 0};
  /// How many pixels make one world unit.
  float pixelsPerUnit = 100;

  Vec2 Size() const { return {area.width, area.height}; }

  MEMBERS(Sprite, name, area, pivot, border, pixelsPerUnit)

  /// The whole texture as one sprite.
  static std::shared_ptr<Sprite> Whole(std::shared_ptr<const Texture> texture);
};

}  // namespace tansy
