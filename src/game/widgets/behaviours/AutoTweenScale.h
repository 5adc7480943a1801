#pragma once

#include "engine/core/Component.h"
#include "engine/tween/Ease.h"

namespace tansy {

/// Makes its object grow and shrink repeatedly while it is active. Unused by this game.
class AutoTweenScale : public Component {
 public:
  Ease ease = Ease::InOutQuad;
  /// The object's scale changes to this value, then back to the original scale, and so on.
  float tweenScale = 1.2f;

  void OnActivate() override;
  void OnDeactivate() override;

  HAS_MEMBERS(AutoTweenScale)

 private:
  Vec3 originScale{1, 1, 1};
};

}  // namespace tansy
