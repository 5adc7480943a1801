#pragma once

#include <functional>

#include "base/RunState.h"
#include "engine/core/SceneObject.h"

namespace tansy::OspreyCore {

/// A window whose elements play scripted enter and exit animations.
class UI_Window : public Component {
 public:
  /// Every active `UI_Base` of the window plays its enter animation.
  void RunEnterAction();
  /// Hides the window's panel, which plays the exit animations.
  void RunOutAction();

  /// How the panel on an object is hidden; the game's panel manager sets it.
  static inline RunState<std::function<void(SceneObject& panel)>> HidePanel;

  HAS_MEMBERS(UI_Window)
};

}  // namespace tansy::OspreyCore
