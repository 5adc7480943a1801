#pragma once

#include "base/Delegate.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/controls/Selectable.h"
#include "game/widgets/effects/UIElementEffectBaseAction.h"
#include "toolkit/components/EventTriggerListener.h"

namespace tansy {

/// Animates an element of the interface when code shows or hides it with `ShowAnim` and `HideAnim`, when the
/// player presses or releases it, and while it is idle. Only one animation plays at a time. Only buttons and
/// other `Selectable` elements react to presses.
class UIElementEffect : public Component {
 public:
  /// Name of the child that is animated if the template doesn't set `effectView`.
  static constexpr const char* UIElementEffectDefaultEffectViewName = "Content";

  /// The node that the actions animate. It should be a child of the element if a layout moves the element, so
  /// that layout and animation don't change the same node.
  Ref<Node> effectView;
  /// Whether `activeChangeTarget` is activated when the element is shown, and deactivated when it has been
  /// hidden.
  bool activeChange = false;
  /// The object that is activated and deactivated if `activeChange` is set. By default the object of
  /// `effectView`.
  Ref<SceneObject> activeChangeTarget;
  /// Seconds after which the element is hidden automatically, counted from the end of `showAction`. If 0 or
  /// less, it isn't hidden automatically.
  float autoHideTimeLength = -1;
  // The actions for the five events of the element. Each may be null. A template defines them by adding
  // actions to the same object. The `role` of an action says for which event it is.
  Ref<UIElementEffectBaseAction> showAction;
  Ref<UIElementEffectBaseAction> hideAction;
  Ref<UIElementEffectBaseAction> downAction;
  Ref<UIElementEffectBaseAction> upAction;
  /// The action that plays while the element is idle. Starts automatically after the element was shown or
  /// released.
  Ref<UIElementEffectBaseAction> breatheAction;
  /// Called when an action ends. The argument is whether the action was interrupted.
  Delegate<bool> actionFinishCallback;

  // These functions start an action and return its duration in seconds. If the action is null, they do
  // nothing and return 0.
  float ShowAnim() { return TriggerAction(showAction); }
  float HideAnim() { return TriggerAction(hideAction); }
  float ShowBreathe() { return TriggerAction(breatheAction); }
  float TriggerAction(Ref<UIElementEffectBaseAction> action);
  /// Interrupts the current action and returns the element to its resting pose.
  void StopEffect();
  /// Does the same as `StopEffect`. Also cancels automatic hiding, and deactivates `activeChangeTarget` if
  /// `activeChange` is set.
  void Reset();

  /// Sets whether the element can be pressed. The effect itself calls this function, so that the element
  /// can't be pressed while it appears or disappears.
  void SetSelectable(bool selectable);
  bool IsSelectable() const { return _listener && _listener->Enabled(); }

  bool IsShowAction() const { return IsCurrent(showAction); }
  bool IsHideAction() const { return IsCurrent(hideAction); }
  bool IsUpAction() const { return IsCurrent(upAction); }
  bool IsDownAction() const { return IsCurrent(downAction); }
  bool IsBreatheAction() const { return IsCurrent(breatheAction); }

  /// Position of `effectView` at rest.
  Vec3 EffectViewOriginalLocalPosition() const { return _position; }
  /// Current position of `effectView`, which the current action may have changed.
  Vec3 EffectViewCurrLocalPosition() const {
    return effectView ? effectView->LocalPosition() : Vec3(0, 0, 0);
  }

  void OnDown(Ref<SceneObject> object);
  void OnUp(Ref<SceneObject> object);
  /// Called when the current action has ended without being interrupted.
  void FinishAction();

  void OnCreate() override;
  void OnFrame() override;
  void OnDeactivate() override;

  HAS_MEMBERS(UIElementEffect)

 private:
  bool IsCurrent(const Ref<UIElementEffectBaseAction>& action) const {
    return _currAction && _currAction == action;
  }
  void TakeActions();
  void TryDefaultSelectedAction();
  void ResetCurrAction(bool interrupted);
  void SetAutoHideTimeLeft(float seconds);
  void SetHeld(bool held);

  Vec3 _scale{1, 1, 1};
  Vec3 _position{0, 0, 0};
  Vec3 _eulerAngles{0, 0, 0};
  Ref<UIElementEffectBaseAction> _currAction;
  /// True while `actionFinishCallback` is being called for the action that has ended.
  bool isEnding_ = false;
  /// Whether the player is pressing the element.
  bool isHeld_ = false;
  Ref<EventTriggerListener> _listener;
  Ref<Selectable> _selectable;
  float _autoHideTimeLeft = -1;
};

}  // namespace tansy
