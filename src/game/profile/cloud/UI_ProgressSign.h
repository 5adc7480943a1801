#pragma once

#include "engine/core/SceneObject.h"

namespace tansy {

/// A cover over the whole screen while the player waits for the cloud or an account. It blocks all taps,
/// because anything that the player does meanwhile might be lost. Part of the core interface.
class UI_ProgressSign : public Component {
 public:
  /// Catches the taps.
  Ref<Node> Cover;
  /// Appears only after a moment, so that the screen doesn't flicker when the response is quick.
  Ref<Node> Sign;

  void OnFrame() override;

  HAS_MEMBERS(UI_ProgressSign)

 private:
  double shownSince_ = 0;
};

}  // namespace tansy
