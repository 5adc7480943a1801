#pragma once

#include <functional>

#include "base/RunState.h"
#include "engine/core/SceneObject.h"

namespace tansy::OspreyCore {

/// A window whose elements play scripted enter and exit animations.
class UI_Window : public Component {
 public:
  /// Plays the enter animation of every active `UI_Base` in the window.
  void RunEnterAction();
  /// Plays the exit animations of the window's panel, and then closes the panel.
  void RunOutAction();

  /// A function that closes the panel on the given object. Set by the game's panel manager.
  static inline RunState<std::function<void(SceneObject& panel)>> HidePanel;

  HAS_MEMBERS(UI_Window)
};

}  // namespace tansy::OspreyCore
