#pragma once

#include "engine/effects/Animator.h"

namespace tansy {

class AnimatorExtension {
 public:
  /// Returns the state that the animator's layer is in. During a transition between two states, returns the
  /// second one.
  static Animator::StateInfo GetEffectiveAnimatorStateInfo(Animator& animator, int layer) {
    animator.Update(0);
    Animator::StateInfo next = animator.NextState(layer);
    return next.name.empty() ? animator.CurrentState(layer) : next;
  }
};

}  // namespace tansy
