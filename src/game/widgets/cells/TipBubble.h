#pragma once

#include <string>

#include "engine/core/SceneObject.h"

namespace tansy {

/// What the bubbles have in common that explain an item beside its button. They close by
/// the `PanelTipScale` on them, as soon as the player touches anything.
class TipBubble : public Component {
 public:
  Ref<Rect> trans_Back;
  /// Kept free at the edge of the screen, in world units.
  float offset = 0.05f;
  /// The background has found its place. It stays there, also when the button moves.
  bool hasOffset = false;

  /// Fills the bubble with what there is to say about the thing.
  virtual void Explain(const std::string& /*thing*/) {}

  HAS_MEMBERS(TipBubble)

 protected:
  /// Moves the background sideways until all of it can be seen.
  void KeepOnScreen();
};

}  // namespace tansy
