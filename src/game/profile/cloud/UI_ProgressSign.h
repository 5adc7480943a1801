#pragma once

#include "engine/core/SceneObject.h"

namespace tansy {

/// Covers the screen while the player waits for the cloud or an account, and keeps all taps from what lies
/// below: what they did meanwhile might be lost. Part of the core interface.
class UI_ProgressSign : public Component {
 public:
  /// Catches the taps.
  Ref<Node> Cover;
  /// Visible only after a moment, so that quick answers don't make the screen flicker.
  Ref<Node> Sign;

  void OnFrame() override;

  HAS_MEMBERS(UI_ProgressSign)

 private:
  double shownSince_ = 0;
};

}  // namespace tansy
