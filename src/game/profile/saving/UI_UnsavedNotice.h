#pragma once

#include "engine/core/SceneObject.h"

namespace tansy {

/// A notice at the lower edge of the screen, on top of all panels. It is visible while the game can't save
/// the player's progress, for example because the phone has no free space. Touches pass through it. Part of
/// the template `GameCoreUI`.
class UI_UnsavedNotice : public Component {
 public:
  Ref<Node> Plate;

  void OnFrame() override;

  HAS_MEMBERS(UI_UnsavedNotice)
};

}  // namespace tansy
