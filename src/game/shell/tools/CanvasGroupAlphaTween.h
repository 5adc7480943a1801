#pragma once

#include "engine/core/Component.h"

namespace tansy {

class CanvasGroup;

/// Lets a group glow softly, between half and full, as long as it is active. No template of this
/// game has one.
class CanvasGroupAlphaTween : public Component {
 public:
  /// The one on this object, unless the template names another.
  Ref<CanvasGroup> canvasGroup;

  void OnEditorValidate() override;
  void OnActivate() override;
  void OnDeactivate() override;

  HAS_MEMBERS(CanvasGroupAlphaTween)

 private:
  void Rest();
};

}  // namespace tansy
