#pragma once

#include "engine/core/Component.h"

namespace tansy {

class CanvasGroup;

/// Fades a group between half and full alpha as long as it is active. Unused by this game.
class CanvasGroupAlphaTween : public Component {
 public:
  /// The group to fade. By default the component on the same object.
  Ref<CanvasGroup> canvasGroup;

  void OnEditorValidate() override;
  void OnActivate() override;
  void OnDeactivate() override;

  HAS_MEMBERS(CanvasGroupAlphaTween)

 private:
  void Rest();
};

}  // namespace tansy
