#pragma once

#include "engine/core/SceneObject.h"
#include "engine/tween/Tween.h"

namespace tansy {

/// Animates the red dot that marks a button with news: the dot is squashed and jumps, again and again. The
/// pivot of the dot is moved to its lower edge, so that the lower edge stays in place while the dot is
/// squashed.
class RedPointAnimation : public Component {
 public:
  void RefreshPosition();
  void KillAnimation();

  void OnCreate() override;
  void OnActivate() override;
  void OnDeactivate() override { KillAnimation(); }

 private:
  void PlayAnimation();

  Tween anim;
  /// Position at rest (`originPosition`) and at the top of the jump (`animPosition`).
  Vec2 originPosition{0}, animPosition{0};
  /// Position to which the dot returns after each jump: the value of `originPosition` when the dot appeared.
  Vec2 position{0};
};

}  // namespace tansy
