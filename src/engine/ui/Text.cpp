#include "engine/ui/Text.h"

#include <cmath>

namespace tansy {

COMPONENT(SameTextSize)
COMPONENT(Text)

float SameTextSize::Size() const {
  float smallest = INFINITY;
  VisitBranch(Object(), Search::ActiveOnly, [&smallest](const SceneObject& object) {
    const Ref<Text> text = object.Get<Text>();
    if (text && text->BestFit()) smallest = std::min(smallest, text->FittingSize());
    return true;
  });
  return smallest;
}

float Text::ShownSize() const {
  const Ref<SameTextSize> group = BestFit() ? Object().GetInParents<SameTextSize>() : nullptr;
  const float common = group ? group->Size() : INFINITY;
  // `common` is infinite if no SameTextSize applies to this text, or if it found no active text. This text
  // then uses its own size.
  return std::isfinite(common) ? common : FittingSize();
}

Vec2 Text::Space() const { return GetRect() ? GetRect()->Size() : Vec2(0, 0); }

void Text::Paint(Painter& painter) {
  // Set the colour in the layout instead of the painter's tint, which would also colour the pictures among
  // the letters.
  TextLayout& layout = ShownLayout();
  layout.SetColor(GetColor() * GetMaterial()->GetColor());
  layout.Draw(painter, GetRect()->LocalArea());
}

}  // namespace tansy
