#pragma once

#include "engine/effects/Animator.h"

namespace tansy {

class AnimatorExtension {
 public:
  /// Returns the current state of the layer. During a transition, returns the next state instead.
  static Animator::StateInfo GetEffectiveAnimatorStateInfo(Animator& animator, int layer) {
    animator.Update(0);
    Animator::StateInfo next = animator.NextState(layer);
    return next.name.empty() ? animator.CurrentState(layer) : next;
  }
};

}  // namespace tansy
