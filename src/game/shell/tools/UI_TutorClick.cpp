#include "game/shell/tools/UI_TutorClick.h"

#include <glm/geometric.hpp>

#include "engine/input/Pointer.h"

namespace tansy {

COMPONENT(UI_TutorClick)

void UI_TutorClick::OnPress(PointerEvent& event) { PointDownPos_ = event.position; }

void UI_TutorClick::OnTap(PointerEvent& event) {
  const Vec2 moved = event.position - PointDownPos_;
  if (mEventUsed || glm::dot(moved, moved) >= 100) return;
  mEventUsed = true;
  OnClick.Raise();
}

}  // namespace tansy
