#pragma once

#include <memory>

#include "base/Members.h"
#include "engine/graphics/Texture.h"

namespace tansy {

class Painter;

/// An outline and a shadow around a picture, in the picture's own shape. Lengths are in the
/// units of the placement.
struct PictureEdge {
  Color outline = Color::Clear;
  float outlineWidth = 0;
  Color shadow = Color::Clear;
  Vec2 shadowOffset{0, 0};
  float shadowBlur = 0;

  /// Stands before the picture itself is drawn: `source` of the texture over `target`.
  void Paint(Painter& painter, const std::shared_ptr<const Texture>& texture, const Area& source,
             const Area& target) const;

  HAS_MEMBERS(PictureEdge)
};

}  // namespace tansy
