#pragma once

#include "base/Delegate.h"
#include "engine/core/SceneObject.h"

namespace tansy {

/// What an action does for its element.
enum class UIElementEffectRole { None, Show, Hide, Down, Up, Breathe };
ENUM_NAMES(UIElementEffectRole, None, Show, Hide, Down, Up, Breathe)

/// One way in which an element can move, such as how it appears. Stands beside the
/// `UIElementEffect` that starts and stops it:
///
///     "UIElementEffect": {"activeChange": true},
///     "UIElementEffectFadeInAction": {"role": "Show", "delayTime": 0.2}
class UIElementEffectBaseAction : public Component {
 public:
  UIElementEffectRole role = UIElementEffectRole::None;

  /// Returns how many seconds it takes. The callback is called when it ends by itself.
  virtual float StartAction(Ref<Node> target, Delegate<> finishCallback);
  /// Ends it where it is and calls nobody.
  virtual void StopAction() {}
  virtual void FinishAction();
  /// Takes back what outlasts it, such as that the element has faded away.
  virtual void Restore() {}
  void OnDispose() override { StopAction(); }

  MEMBERS(UIElementEffectBaseAction, role)

 protected:
  Delegate<> _finishCallback;
};

}  // namespace tansy
