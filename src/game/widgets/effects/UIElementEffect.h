#pragma once

#include "base/Delegate.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/controls/Selectable.h"
#include "game/widgets/effects/UIElementEffectBaseAction.h"
#include "toolkit/components/EventTriggerListener.h"

namespace tansy {

/// Animates an element of the interface when it appears, disappears, is pressed or released, and while it is
/// idle. Each of the five animations is an action of its own. Only one plays at a time, and each starts from
/// the element's pose at rest. Buttons have default actions for being pressed and released.
class UIElementEffect : public Component {
 public:
  /// Name of the child that is animated if the template names no other.
  static constexpr const char* UIElementEffectDefaultEffectViewName = "Content";

  /// The node that the actions move. The element itself can be moved by a layout meanwhile.
  Ref<Node> effectView;
  /// Whether the target becomes active when the element is shown, and inactive when it is hidden completely.
  bool activeChange = false;
  /// The object that `activeChange` switches. By default that of `effectView`.
  Ref<SceneObject> activeChangeTarget;
  /// Seconds between the end of showing and automatic hiding. If 0 or
  /// less, the element isn't hidden automatically.
  float autoHideTimeLength = -1;
  /// Any of the actions may be null. Actions in a template are assigned by their `role`.
  Ref<UIElementEffectBaseAction> showAction;
  Ref<UIElementEffectBaseAction> hideAction;
  Ref<UIElementEffectBaseAction> downAction;
  Ref<UIElementEffectBaseAction> upAction;
  /// Starts automatically after the element was shown or released.
  Ref<UIElementEffectBaseAction> breatheAction;
  /// Called when an action ends, with whether it was interrupted.
  Delegate<bool> actionFinishCallback;

  /// These return the seconds that the action takes. If there is no action, they return 0 and change nothing.
  float ShowAnim() { return TriggerAction(showAction); }
  float HideAnim() { return TriggerAction(hideAction); }
  float ShowBreathe() { return TriggerAction(breatheAction); }
  float TriggerAction(Ref<UIElementEffectBaseAction> action);
  /// Interrupts the current action and returns the element to its pose at rest.
  void StopEffect();
  /// Like `StopEffect`, but also cancels automatic hiding, and
  /// hides the element again if `activeChange` is set.
  void Reset();

  /// Sets whether the element can be pressed. It can't be pressed while it appears or disappears.
  void SetSelectable(bool selectable);
  bool IsSelectable() const { return _listener && _listener->Enabled(); }

  bool IsShowAction() const { return IsCurrent(showAction); }
  bool IsHideAction() const { return IsCurrent(hideAction); }
  bool IsUpAction() const { return IsCurrent(upAction); }
  bool IsDownAction() const { return IsCurrent(downAction); }
  bool IsBreatheAction() const { return IsCurrent(breatheAction); }

  /// The original and the current position. The difference is the movement by the current action.
  Vec3 EffectViewOriginalLocalPosition() const { return _position; }
  Vec3 EffectViewCurrLocalPosition() const {
    return effectView ? effectView->LocalPosition() : Vec3(0, 0, 0);
  }

  void OnDown(Ref<SceneObject> object);
  void OnUp(Ref<SceneObject> object);
  /// Called when the current action has ended by itself.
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
  /// Whether the current action has ended and its callback is being called.
  bool isEnding_ = false;
  /// Whether the player is pressing the element.
  bool isHeld_ = false;
  Ref<EventTriggerListener> _listener;
  Ref<Selectable> _selectable;
  float _autoHideTimeLeft = -1;
};

}  // namespace tansy
