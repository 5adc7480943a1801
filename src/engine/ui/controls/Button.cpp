/*
 * Raises `Clicked` for a tap, unless the pointer is dragging.
 */
#include "engine/ui/controls/Button.h"

#include "engine/input/Pointer.h"

namespace tansy {

COMPONENT(Button)

void Button::OnTap(PointerEvent& event) {
  if (!event.dragging) Clicked.Raise();
}

}  // namespace tansy
