#pragma once

#include "engine/core/Component.h"
#include "engine/tween/Ease.h"

namespace tansy {

/// Makes its object grow and shrink repeatedly while it is active. Unused by this game.
class AutoTweenScale : public Component {
 public:
  Ease ease = Ease::InOutQuad;
  /// Scale at the end of the animation. It doesn't depend on the object's own scale.
  float tweenScale = 1.2f;

  void OnActivate() override;
  void OnDeactivate() override;

  HAS_MEMBERS(AutoTweenScale)

 private:
  Vec3 originScale{1, 1, 1};
};

}  // namespace tansy
