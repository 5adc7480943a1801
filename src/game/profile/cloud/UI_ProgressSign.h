#pragma once

#include "engine/core/SceneObject.h"

namespace tansy {

/// A cover over the whole screen while the player waits for a response from the cloud or from their account.
/// It blocks all taps, because anything that the player does in the meantime might be lost. Part of the
/// template `GameCoreUI`.
class UI_ProgressSign : public Component {
 public:
  /// The invisible part, which blocks the taps.
  Ref<Node> Cover;
  /// The visible part. Appears with a short delay, so that the screen doesn't flicker if the response arrives
  /// quickly.
  Ref<Node> Sign;

  void OnFrame() override;

  HAS_MEMBERS(UI_ProgressSign)

 private:
  double shownSince_ = 0;
};

}  // namespace tansy
