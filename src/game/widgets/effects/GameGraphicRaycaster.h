#pragma once

#include <limits>

#include "engine/core/SceneObject.h"
#include "engine/ui/Canvas.h"

namespace tansy {

/// Reports the drawing order of a canvas that is raised above others, such as the target of a tutorial.
/// Touches go to whatever is drawn on top, so this component doesn't influence them.
class GameGraphicRaycaster : public Component {
 public:
  /// Returns the canvas of this object, or null.
  Ref<tansy::Canvas> Canvas();
  /// Returns the lowest possible value if the object has no canvas of the interface. Unused by this game.
  int sortOrderPriority();

  HAS_MEMBERS(GameGraphicRaycaster)

 private:
  Ref<tansy::Canvas> _canvas;
};

}  // namespace tansy
