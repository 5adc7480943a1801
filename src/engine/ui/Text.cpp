#include "engine/ui/Text.h"

namespace tansy {

COMPONENT(Text)

Vec2 Text::Space() const { return GetRect() ? GetRect()->Size() : Vec2(0, 0); }

void Text::Paint(Painter& painter) {
  // Not by the painter's tint: pictures among the letters keep their colours.
  TextLayout& layout = Shown();
  layout.SetColor(GetColor() * GetMaterial()->GetColor());
  layout.Draw(painter, GetRect()->LocalArea());
}

}  // namespace tansy
