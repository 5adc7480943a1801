/*
 * Ranks sorting layers by name and paints the world's sprites and texts.
 */
#include "engine/ui/Renderer.h"

#include <algorithm>
#include <iterator>

#include "engine/core/Screen.h"
#include "engine/graphics/Painter.h"

namespace tansy {

DERIVED_MEMBERS_OF(Renderer, Drawable, sortingLayer_, sortingOrder_)

COMPONENT(SortingGroup)
MEMBERS_OF(SortingGroup, sortingLayer_, sortingOrder_)
COMPONENT(SpriteRenderer)
DERIVED_MEMBERS_OF(SpriteRenderer, Renderer, sprite_)
COMPONENT(WorldText)

int SortingLayers::IndexOf(std::string_view name) {
  static constexpr std::string_view names[] = {"Background", "Default", "Foreground", "Tutor"};
  const auto found = std::find(std::begin(names), std::end(names), name);
  // "Default" is in the list, so this calls itself at most once; unknown names get 1.
  return found == std::end(names) ? IndexOf("Default") : static_cast<int>(found - std::begin(names));
}

void SpriteRenderer::Paint(Painter& painter) {
  if (!sprite_) return;
  TintOwn(painter);
  // With a size of 200 x 100, 100 pixels per unit and a pivot of (0.5, 0.5), the sprite measures 2
  // x 1 and its corner is (-1, -0.5), so the pivot falls on the origin. The lower limit avoids a
  // division by zero.
  const Vec2 size = sprite_->Size() / std::max(sprite_->pixelsPerUnit, 1e-3f),
             corner = -sprite_->pivot * size;
  painter.Picture(sprite_->texture, sprite_->area, {corner.x, corner.y, size.x, size.y});
}

void WorldText::Paint(Painter& painter) {
  painter.SetPlacement(painter.Placement() *
                       Affine::Scale(1 / Screen::UnitsPerWorld, 1 / Screen::UnitsPerWorld));
  TextLayout& layout = ShownLayout();
  layout.SetColor(GetColor() * GetMaterial()->GetColor());
  layout.Draw(painter, {0, 0, 0, 0});
}

}  // namespace tansy
