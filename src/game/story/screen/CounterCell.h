#pragma once

#include "engine/core/SceneObject.h"
#include "game/widgets/effects/UIElementEffect.h"

namespace tansy {

/// A counter's place in the older top bar: comes and goes by its effect, and can be pressed
/// while it has a plus button.
struct CounterCell {
  Ref<UIElementEffect> effect;
  Ref<SceneObject> plus;

  void Change(bool showPlus, bool show, bool shownBefore) const {
    if (plus) plus->SetActive(showPlus);
    if (show != shownBefore)
      show ? effect->ShowAnim() : effect->HideAnim();
    else if (show && plus)
      effect->SetSelectable(showPlus);
  }
  /// After an action of the effect, which leaves it open to the finger.
  void ActionFinished(bool interrupted) const {
    if (!interrupted && effect->IsShowAction()) effect->SetSelectable(plus->ActiveSelf());
  }
};

}  // namespace tansy
