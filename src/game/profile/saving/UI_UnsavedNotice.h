#pragma once

#include "engine/core/SceneObject.h"

namespace tansy {

/// A notice at the lower edge of the screen, above all panels. It is visible while the player's progress
/// can't be saved. Touches pass through it. Part of the core interface.
class UI_UnsavedNotice : public Component {
 public:
  Ref<Node> Plate;

  void OnFrame() override;

  HAS_MEMBERS(UI_UnsavedNotice)
};

}  // namespace tansy
