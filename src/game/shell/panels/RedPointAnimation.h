#pragma once

#include "engine/core/SceneObject.h"
#include "engine/tween/Tween.h"

namespace tansy {

/// Makes the red dot of a notice squash and jump repeatedly. The dot rests on its lower edge. It keeps its
/// place in its parent when the parent is resized.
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
  Vec2 position{0};
};

}  // namespace tansy
