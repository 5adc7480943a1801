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
  // SameTextSize ignores inactive texts. If there are no others, its size is infinite.
  return std::isfinite(common) ? common : FittingSize();
}

Vec2 Text::Space() const { return GetRect() ? GetRect()->Size() : Vec2(0, 0); }

void Text::Paint(Painter& painter) {
  // Don't use the painter's tint, since pictures among the letters keep their colours.
  TextLayout& layout = Shown();
  layout.SetColor(GetColor() * GetMaterial()->GetColor());
  layout.Draw(painter, GetRect()->LocalArea());
}

}  // namespace tansy
