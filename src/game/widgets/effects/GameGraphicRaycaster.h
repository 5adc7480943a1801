#pragma once

#include <limits>

#include "engine/core/SceneObject.h"
#include "engine/ui/Canvas.h"

namespace tansy {

/// Finds the canvas on its own object. Despite its name, this component has no effect on touches: they always
/// go to the topmost object.
class GameGraphicRaycaster : public Component {
 public:
  /// Returns the canvas of this object, or null.
  Ref<tansy::Canvas> Canvas();
  /// Returns the drawing order of the canvas. If the object has no canvas, or if its canvas stands in the
  /// world and not on the screen, returns the lowest possible int. Unused by this game.
  int sortOrderPriority();

  HAS_MEMBERS(GameGraphicRaycaster)

 private:
  Ref<tansy::Canvas> _canvas;
};

}  // namespace tansy
