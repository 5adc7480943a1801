#pragma once

#include "engine/core/SceneObject.h"

namespace tansy {

/// A line at the lower edge of the screen that shows while the player's progress can't be written, above all
/// panels. It lets every tap through. Part of the core interface.
class UI_UnsavedNotice : public Component {
 public:
  Ref<Node> Plate;

  void OnFrame() override;

  HAS_MEMBERS(UI_UnsavedNotice)
};

}  // namespace tansy
