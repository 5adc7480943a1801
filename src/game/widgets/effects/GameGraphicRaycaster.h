#pragma once

#include <limits>

#include "engine/core/SceneObject.h"
#include "engine/ui/Canvas.h"

namespace tansy {

/// Returns the drawing order of the canvas on the same object. A tutorial, for example, raises its target
/// above other objects with such a canvas. This component doesn't influence touches: they always go to the
/// topmost object.
class GameGraphicRaycaster : public Component {
 public:
  /// Returns the canvas of this object, or null.
  Ref<tansy::Canvas> Canvas();
  /// Returns the drawing order of the canvas; the lowest possible int if the object has no canvas of the
  /// interface. Unused by this game.
  int sortOrderPriority();

  HAS_MEMBERS(GameGraphicRaycaster)

 private:
  Ref<tansy::Canvas> _canvas;
};

}  // namespace tansy
