/*
 * Paints a texture stretched over the node's local area, or a box with the default style while
 * there is no texture. Both take the tint set first.
 */
#include "engine/ui/RawImage.h"

#include "engine/graphics/Painter.h"

namespace tansy {

COMPONENT(RawImage)
DERIVED_MEMBERS_OF(RawImage, Graphic, texture_)

void RawImage::Paint(Painter& painter) {
  TintOwn(painter);
  if (texture_)
    painter.Picture(texture_, {0, 0, PreferredSize().x, PreferredSize().y}, GetRect()->LocalArea());
  else
    painter.Box(GetRect()->LocalArea(), BoxStyle());
}

Vec2 RawImage::PreferredSize() const {
  return texture_ ? Vec2(texture_->Width(), texture_->Height()) : Vec2(0, 0);
}

}  // namespace tansy
