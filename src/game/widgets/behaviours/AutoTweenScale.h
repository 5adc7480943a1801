#pragma once

#include "engine/core/Component.h"
#include "engine/tween/Ease.h"

namespace tansy {

/// Lets its object grow and shrink as long as it is active. Unused by this game.
class AutoTweenScale : public Component {
 public:
  Ease ease = Ease::InOutQuad;
  /// Scale at the end of the movement, whatever the object's own scale is.
  float tweenScale = 1.2f;

  void OnActivate() override;
  void OnDeactivate() override;

  HAS_MEMBERS(AutoTweenScale)

 private:
  Vec3 originScale{1, 1, 1};
};

}  // namespace tansy
