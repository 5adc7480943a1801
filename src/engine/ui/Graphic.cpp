/*
 * Tests touches against the rectangle less its margins, and supplies a plain box as the default
 * shape.
 */
#include "engine/ui/Graphic.h"

#include "engine/effects/SkeletalAnim.h"
#include "engine/graphics/Painter.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

namespace tansy {

DERIVED_MEMBERS_OF(Graphic, Drawable, catchesTaps_, hitMargins_)

bool Graphic::Contains(Vec2 point) const {
  Area area = GetRect()->LocalArea();
  area.x += hitMargins_.x;
  area.y += hitMargins_.y;
  // Both margins count, since x has already moved: width 100 with margins 10 and 20 leaves 70.
  area.width -= hitMargins_.x + hitMargins_.z;
  area.height -= hitMargins_.y + hitMargins_.w;
  return area.Contains(point);
}

void Graphic::PaintShape(Painter& painter) const { painter.Box(GetRect()->LocalArea(), BoxStyle()); }

bool HasGraphic(const SceneObject& object) {
  return object.Get<Image>() || object.Get<Text>() || object.Get<SkeletalGraphic>();
}

}  // namespace tansy
