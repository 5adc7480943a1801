/*
 * Mirrors the arrow with a negative x scale and hides it through its image's alpha.
 */
#include "game/map/buttons/MapButtonGroupArrow.h"

#include "engine/ui/Image.h"

namespace tansy {

COMPONENT(MapButtonGroupArrow)

void MapButtonGroupArrow::OnCreate() {
  SetToLeft(false);
  SetIsVisible(false);
}

void MapButtonGroupArrow::SetToLeft(bool on) {
  _toLeft = on;
  GetNode().SetLocalScale({on ? -1 : 1, 1, 1});
}

void MapButtonGroupArrow::SetIsVisible(bool on) {
  _isVisible = on;
  SetImageAlpha(on ? 1 : 0);
  // Alpha changes only the look, so catching taps is switched separately.
  Get<Image>()->SetCatchesTaps(on);
}

void MapButtonGroupArrow::SetImageAlpha(float alpha) { Get<Image>()->SetColor({1, 1, 1, alpha}); }

}  // namespace tansy
