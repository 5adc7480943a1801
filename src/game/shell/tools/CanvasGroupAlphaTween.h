#pragma once

#include "engine/core/Component.h"

namespace tansy {

class CanvasGroup;

/// Fades a `CanvasGroup` back and forth between half and full opacity while this component is active.
/// Unused by this game.
class CanvasGroupAlphaTween : public Component {
 public:
  /// The group to fade. By default, the `CanvasGroup` on the same object.
  Ref<CanvasGroup> canvasGroup;

  void OnEditorValidate() override;
  void OnActivate() override;
  void OnDeactivate() override;

  HAS_MEMBERS(CanvasGroupAlphaTween)

 private:
  void StopAtHalfAlpha();
};

}  // namespace tansy
