#pragma once

#include <memory>
#include <string>

#include "base/Members.h"
#include "base/Vectors.h"
#include "engine/graphics/Texture.h"

namespace tansy {

/// A picture that images can show: a rectangular part of a texture, or the whole texture.
struct Sprite {
  std::string name;
  std::shared_ptr<const Texture> texture;
  /// The rectangle of the part, in pixels from the lower left of the texture.
  Area area;
  /// The point of the sprite that is placed at the object's position, as a fraction of the width and height.
  Vec2 pivot{0.5f, 0.5f};
  /// Widths of the edges that a sliced image does not stretch, in pixels: left, bottom, right, top.
  Vec4 border{0, 0, 0, 0};
  /// Number of texture pixels per unit of length in the world.
  float pixelsPerUnit = 100;

  Vec2 Size() const { return {area.width, area.height}; }

  MEMBERS(Sprite, name, area, pivot, border, pixelsPerUnit)

  /// Returns a sprite that shows the whole texture.
  static std::shared_ptr<Sprite> Whole(std::shared_ptr<const Texture> texture);
};

}  // namespace tansy
