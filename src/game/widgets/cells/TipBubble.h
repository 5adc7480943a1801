#pragma once

#include <string>

#include "engine/core/SceneObject.h"

namespace tansy {

/// The base of the bubbles that explain something next to the button that was tapped. The `PanelTipScale` on
/// the same object closes the bubble when the player touches anything else.
class TipBubble : public Component {
 public:
  Ref<Rect> trans_Back;
  /// Space between the bubble and the edges of the screen, in world units.
  float offset = 0.05f;
  /// Whether `KeepOnScreen` was already called. Further calls do nothing, even if the button has moved since.
  bool hasOffset = false;

  /// Fills the bubble with the explanation of an item.
  virtual void Explain(const std::string& /*thing*/) {}

  HAS_MEMBERS(TipBubble)

 protected:
  /// Moves the background sideways until all of it is visible.
  void KeepOnScreen();
};

}  // namespace tansy
