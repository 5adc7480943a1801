#pragma once

#include "engine/core/SceneObject.h"
#include "game/widgets/effects/UIElementEffect.h"

namespace tansy {

/// A cell of the older top bar that holds one counter. Its effect shows and hides it. The player can press it
/// while its plus button is visible. Unused by this game.
struct CounterCell {
  Ref<UIElementEffect> effect;
  Ref<SceneObject> plus;

  void Change(bool showPlus, bool show, bool shownBefore) const {
    if (plus) plus->SetActive(showPlus);
    if (show && !shownBefore)
      effect->ShowAnim();
    else if (!show && shownBefore)
      effect->HideAnim();
    else if (show && plus)
      effect->SetSelectable(showPlus);
  }
  /// Call this after each action of the effect, which makes the cell pressable even without a plus button.
  void ActionFinished(bool interrupted) const {
    if (!interrupted && effect->IsShowAction()) effect->SetSelectable(plus->ActiveSelf());
  }
};

}  // namespace tansy
