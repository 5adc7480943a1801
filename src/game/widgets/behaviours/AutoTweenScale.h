#pragma once

#include "engine/core/Component.h"
#include "engine/tween/Ease.h"

namespace tansy {

/// Lets its object grow and shrink again and again, as long as it is active. No template of this
/// game has one.
class AutoTweenScale : public Component {
 public:
  Ease ease = Ease::InOutQuad;
  /// The size at the far end, whatever the object's own is.
  float tweenScale = 1.2f;

  void OnActivate() override;
  void OnDeactivate() override;

  HAS_MEMBERS(AutoTweenScale)

 private:
  Vec3 originScale{1, 1, 1};
};

}  // namespace tansy
