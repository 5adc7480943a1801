/*
 * Paints a skeletal figure either at a fixed scale in the world or fitted into a rectangle of the
 * interface. Both set tint and placement first and then leave the drawing to PaintFigure.
 */
#include "engine/effects/SkeletalAnim.h"

#include <algorithm>

#include "engine/graphics/Painter.h"

namespace tansy {

COMPONENT(SkeletalAnim)
COMPONENT(SkeletalGraphic)

void SkeletalAnim::Paint(Painter& painter) {
  TintOwn(painter);
  painter.SetPlacement(painter.Placement() *
                       Affine::Scale(1 / SkeletalData::PixelsPerWorld, 1 / SkeletalData::PixelsPerWorld));
  PaintFigure(painter);
}

void SkeletalGraphic::OnCreate() {
  Graphic::OnCreate();
  PlayStartAnimation();
}

Vec2 SkeletalGraphic::PreferredSize() const {
  return Data() ? Vec2(Data()->bounds.width, Data()->bounds.height) : Vec2(0, 0);
}

void SkeletalGraphic::Paint(Painter& painter) {
  const Vec2 size = PreferredSize();
  // Also covers missing data, whose size is zero, so the code below can use the data and divide by
  // the size.
  if (!(size.x > 0 && size.y > 0)) return;
  const Area area = GetRect()->LocalArea();
  // The smaller ratio keeps the whole figure inside: 200 by 100 in a square of 100 gives 0.5.
  const float scale = std::min(area.width / size.x, area.height / size.y);
  TintOwn(painter);
  // Read from right to left: the figure's centre moves to the origin, is scaled there, and then
  // moves to the centre of the rectangle.
  painter.SetPlacement(painter.Placement() * Affine::Shift(area.Center()) * Affine::Scale(scale, scale) *
                       Affine::Shift(-Data()->bounds.Center()));
  PaintFigure(painter);
}

}  // namespace tansy
