#pragma once

#include <memory>

#include "base/Members.h"
#include "engine/graphics/Texture.h"

namespace tansy {

class Painter;

/// An outline and a shadow that follow the shape of a picture. Lengths are in the painter's current units.
struct PictureEdge {
  Color outline = Color::Clear;
  float outlineWidth = 0;
  Color shadow = Color::Clear;
  Vec2 shadowOffset{0, 0};
  float shadowBlur = 0;

  /// Paints the edge of a picture that shows the part `source` of the texture
  /// in the area `target`. Must be called before the picture itself is painted.
  void Paint(Painter& painter, const std::shared_ptr<const Texture>& texture, const Area& source,
             const Area& target) const;

  HAS_MEMBERS(PictureEdge)
};

}  // namespace tansy
