#pragma once

#include "base/Delegate.h"
#include "engine/core/SceneObject.h"

namespace tansy {

/// The events of an element for which an action can play. `Breathe` means that the element is idle.
enum class UIElementEffectRole { None, Show, Hide, Down, Up, Breathe };
ENUM_NAMES(UIElementEffectRole, None, Show, Hide, Down, Up, Breathe)

/// An animation of an element, for example when it appears. It belongs on the same object as the
/// `UIElementEffect` that starts and stops it:
///
///     "UIElementEffect": {"activeChange": true},
///     "UIElementEffectFadeInAction": {"role": "Show", "delayTime": 0.2}
class UIElementEffectBaseAction : public Component {
 public:
  UIElementEffectRole role = UIElementEffectRole::None;

  /// Starts the action and returns its duration in seconds. The callback is called when the action ends
  /// without being interrupted.
  virtual float StartAction(Ref<Node> target, Delegate<> finishCallback);
  /// Stops the action. The element keeps its current pose. Doesn't call the callback.
  virtual void StopAction() {}
  virtual void FinishAction();
  /// Reverts changes that an action leaves behind when it has ended. For example, an element that has faded
  /// out becomes opaque again, so that it is visible when it is shown next.
  virtual void Restore() {}
  void OnDispose() override { StopAction(); }

  MEMBERS(UIElementEffectBaseAction, role)

 protected:
  Delegate<> _finishCallback;
};

}  // namespace tansy
