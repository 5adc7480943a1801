/*
 * Registers itself as the current ring on creation, then stays hidden until needed.
 */
#include "game/map/skins/EditorPressProgress.h"

#include "engine/core/Screen.h"

namespace tansy {

COMPONENT(EditorPressProgress)
MEMBERS_OF(EditorPressProgress, bar)

void EditorPressProgress::OnCreate() {
  *_current = this;
  Hide();
}

void EditorPressProgress::Show(Vec2 pixel) {
  // Moves before activating, so the ring doesn't appear at its old place.
  GetNode().SetPosition(Screen::ToCanvasPlane(pixel));
  Object().SetActive(true);
}

}  // namespace tansy
