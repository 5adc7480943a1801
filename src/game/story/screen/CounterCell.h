#pragma once

#include "engine/core/SceneObject.h"
#include "game/widgets/effects/UIElementEffect.h"

namespace tansy {

/// A cell of the older top bar that holds one counter. `effect` animates how it appears and disappears. The
/// player can press the cell while its plus button is visible. Unused by this game.
struct CounterCell {
  Ref<UIElementEffect> effect;
  Ref<SceneObject> plus;

  void UpdateVisibility(bool showPlus, bool show, bool shownBefore) const {
    if (plus) plus->SetActive(showPlus);
    if (show && !shownBefore)
      effect->ShowAnim();
    else if (!show && shownBefore)
      effect->HideAnim();
    else if (show && plus)
      effect->SetSelectable(showPlus);
  }
  /// Must be called when an animation of `effect` has ended. The animation makes the cell pressable even if
  /// its plus button is hidden. This function corrects that.
  void ActionFinished(bool interrupted) const {
    if (!interrupted && effect->IsShowAction()) effect->SetSelectable(plus->ActiveSelf());
  }
};

}  // namespace tansy
