#pragma once

#include "base/Delegate.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/controls/Selectable.h"
#include "game/widgets/effects/UIElementEffectBaseAction.h"
#include "toolkit/components/EventTriggerListener.h"

namespace tansy {

/// Lets an element of the interface appear, go, give way under the finger and breathe.
/// Each of the five is an action of its own, and one plays at a time; whatever starts
/// next begins from the element's pose at rest. A button yields and springs back without
/// any action in its template.
class UIElementEffect : public Component {
 public:
  /// The child that is moved where the template names none.
  static constexpr const char* UIElementEffectDefaultEffectViewName = "Content";

  /// What the actions move, so that the element itself can be laid out meanwhile.
  Ref<Node> effectView;
  /// Showing switches the target on, and the end of hiding switches it off.
  bool activeChange = false;
  /// Left out, it is the effect view.
  Ref<SceneObject> activeChangeTarget;
  /// Seconds from the end of showing until it hides by itself; 0 or less: never.
  float autoHideTimeLength = -1;
  /// Any may be missing. Those of a template name their role themselves.
  Ref<UIElementEffectBaseAction> showAction;
  Ref<UIElementEffectBaseAction> hideAction;
  Ref<UIElementEffectBaseAction> downAction;
  Ref<UIElementEffectBaseAction> upAction;
  /// Follows by itself when the element was shown or let go.
  Ref<UIElementEffectBaseAction> breatheAction;
  /// Told whenever an action ends, and whether it was interrupted.
  Delegate<bool> actionFinishCallback;

  /// These return the seconds that the action takes. Without the action nothing changes.
  float ShowAnim() { return TriggerAction(showAction); }
  float HideAnim() { return TriggerAction(hideAction); }
  float ShowBreathe() { return TriggerAction(breatheAction); }
  float TriggerAction(Ref<UIElementEffectBaseAction> action);
  /// Interrupts what plays and puts the element back to rest.
  void StopEffect();
  /// The same, and it no longer hides by itself. An element that appears is hidden again.
  void Reset();

  /// Whether the element can be pressed: not while it appears or goes.
  void SetSelectable(bool selectable);
  bool IsSelectable() const { return _listener && _listener->Enabled(); }

  bool IsShowAction() const { return IsCurrent(showAction); }
  bool IsHideAction() const { return IsCurrent(hideAction); }
  bool IsUpAction() const { return IsCurrent(upAction); }
  bool IsDownAction() const { return IsCurrent(downAction); }
  bool IsBreatheAction() const { return IsCurrent(breatheAction); }

  /// How far these two are apart, the effect has moved the element.
  Vec3 EffectViewOriginalLocalPosition() const { return _position; }
  Vec3 EffectViewCurrLocalPosition() const {
    return effectView ? effectView->LocalPosition() : Vec3(0, 0, 0);
  }

  void OnDown(Ref<SceneObject> object);
  void OnUp(Ref<SceneObject> object);
  /// The playing action has ended by itself.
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
  /// The current action has ended, and its callback is being told.
  bool isEnding_ = false;
  /// It has yielded to a finger that is still down.
  bool isHeld_ = false;
  Ref<EventTriggerListener> _listener;
  Ref<Selectable> _selectable;
  float _autoHideTimeLeft = -1;
};

}  // namespace tansy
