#pragma once

#include "engine/effects/Animator.h"

namespace tansy {

class AnimatorExtension {
 public:
  /// The state that the layer shows, or the one that it is on its way to.
  static Animator::StateInfo GetEffectiveAnimatorStateInfo(Animator& animator, int layer) {
    animator.Update(0);
    Animator::StateInfo next = animator.NextState(layer);
    return next.name.empty() ? animator.CurrentState(layer) : next;
  }
};

}  // namespace tansy
