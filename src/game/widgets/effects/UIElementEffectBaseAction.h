#pragma once

#include "base/Delegate.h"
#include "engine/core/SceneObject.h"

namespace tansy {

/// The event of an element that plays an action.
enum class UIElementEffectRole { None, Show, Hide, Down, Up, Breathe };
ENUM_NAMES(UIElementEffectRole, None, Show, Hide, Down, Up, Breathe)

/// A movement of an element, such as how it appears. It is placed beside
/// the `UIElementEffect` that starts and stops it:
///
///     "UIElementEffect": {"activeChange": true},
///     "UIElementEffectFadeInAction": {"role": "Show", "delayTime": 0.2}
class UIElementEffectBaseAction : public Component {
 public:
  UIElementEffectRole role = UIElementEffectRole::None;

  /// Returns the seconds that the action takes. The callback is called when the action ends by itself.
  virtual float StartAction(Ref<Node> target, Delegate<> finishCallback);
  /// Stops the action where it is, without calling the callback.
  virtual void StopAction() {}
  virtual void FinishAction();
  /// Reverts what stays changed after the action, such as the transparency of a faded element.
  virtual void Restore() {}
  void OnDispose() override { StopAction(); }

  MEMBERS(UIElementEffectBaseAction, role)

 protected:
  Delegate<> _finishCallback;
};

}  // namespace tansy
