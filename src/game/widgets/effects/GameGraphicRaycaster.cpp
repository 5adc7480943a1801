/*
 * Looks up the canvas on first use and keeps it; if none is found, the next call tries again.
 */
#include "game/widgets/effects/GameGraphicRaycaster.h"

namespace tansy {

COMPONENT(GameGraphicRaycaster)
MEMBERS_OF(GameGraphicRaycaster)

Ref<Canvas> GameGraphicRaycaster::Canvas() {
  if (!_canvas) _canvas = Get<tansy::Canvas>();
  return _canvas;
}

int GameGraphicRaycaster::sortOrderPriority() {
  const Ref<tansy::Canvas> canvas = Canvas();
  return canvas && !canvas->IsInWorld() ? canvas->SortingOrder() : std::numeric_limits<int>::min();
}

}  // namespace tansy
