/*
 * Remembers where a press began and raises `OnClick` only if the tap ends near that point.
 */
#include "game/shell/tools/UI_TutorClick.h"

#include <glm/geometric.hpp>

#include "engine/core/Screen.h"
#include "engine/input/PointerEvents.h"

namespace tansy {

COMPONENT(UI_TutorClick)

void UI_TutorClick::OnPress(PointerEvent& event) { PointDownPos_ = event.position; }

void UI_TutorClick::OnTap(PointerEvent& event) {
  // In units rather than pixels, so that the threshold doesn't depend on the resolution.
  const float moved = glm::distance(event.position, PointDownPos_) / Screen::PixelsPerUnit();
  if (mEventUsed || event.dragging || moved >= PointerEvents::DragThreshold) return;
  mEventUsed = true;
  OnClick.Raise();
}

}  // namespace tansy
