#pragma once

#include <limits>

#include "engine/core/SceneObject.h"
#include "engine/ui/Canvas.h"

namespace tansy {

/// Stands on canvases that are lifted above others, such as what a tutorial points at.
/// Touches go to whatever is drawn on top, so the canvas's order already decides who gets
/// them; this tells that order to code that asks.
class GameGraphicRaycaster : public Component {
 public:
  /// The object's own; none when it has none.
  Ref<tansy::Canvas> Canvas();
  /// Without a canvas of the interface below all others.
  int sortOrderPriority();

  HAS_MEMBERS(GameGraphicRaycaster)

 private:
  Ref<tansy::Canvas> _canvas;
};

}  // namespace tansy
