/*
 * Runs one action at a time on `effectView`. `TriggerAction` ends the current action, returns the
 * view to its resting pose and starts the new action, which reports its end through
 * `FinishAction`. After a show or a release, that leads on to the idle action. `OnCreate` has to
 * run first, because it records the resting pose and connects the touch events.
 */
#include "game/widgets/effects/UIElementEffect.h"

#include <utility>

#include "engine/core/Clock.h"
#include "game/widgets/effects/UIElementEffectActions.h"

namespace tansy {

COMPONENT(UIElementEffect)
MEMBERS_OF(UIElementEffect, effectView, activeChange, activeChangeTarget, autoHideTimeLength)

void UIElementEffect::OnCreate() {
  if (!effectView) {
    effectView = GetNode();
    for (const Node* child : GetNode().ChildList())
      if (child->Name() == UIElementEffectDefaultEffectViewName) {
        effectView = child->Object().GetNode();
        break;
      }
  }
  if (!activeChangeTarget) activeChangeTarget = effectView->Object();
  // Each stop returns the view to the pose recorded here, so it must be read before an action
  // changes the node.
  _scale = effectView->LocalScale();
  _position = effectView->LocalPosition();
  _eulerAngles = effectView->LocalEuler();
  TakeActions();
  _selectable = Get<Selectable>();
  if (_selectable) TryDefaultSelectedAction();
  // Enable the component only while the element is pressed or waits to be hidden. At other times, `OnFrame`
  // and `OnDeactivate` have nothing to do.
  SetEnabled(false);
  if (activeChange) activeChangeTarget->SetActive(false);
}

void UIElementEffect::TakeActions() {
  for (const Ref<UIElementEffectBaseAction>& action : Object().GetAll<UIElementEffectBaseAction>()) {
    // Only empty places are filled: an action set by the template wins, and of several actions
    // with the same role, the first one found is used.
    const std::pair<UIElementEffectRole, Ref<UIElementEffectBaseAction>*> places[] = {
        {UIElementEffectRole::Show, &showAction},
        {UIElementEffectRole::Hide, &hideAction},
        {UIElementEffectRole::Down, &downAction},
        {UIElementEffectRole::Up, &upAction},
        {UIElementEffectRole::Breathe, &breatheAction}};
    for (const auto& [role, place] : places)
      if (action->role == role && !*place) *place = action;
  }
}

void UIElementEffect::TryDefaultSelectedAction() {
  if (!downAction) downAction = Object().Add<UIElementEffectClickDownAction>();
  if (!upAction) upAction = Object().Add<UIElementEffectClickUpAction>();
  if (!hideAction) {
    const Ref<UIElementEffectStableAction> wait = Object().Add<UIElementEffectStableAction>();
    wait->delayTime = 1;
    hideAction = wait;
  }
  // This effect replaces the default animation of a pressed button.
  if (const Ref<Pressable> pressable = Get<Pressable>()) pressable->SetShowsPress(false);
  if (_listener) return;
  _listener = EventTriggerListener::Get(Object());
  _listener->onDown.Add(this, &UIElementEffect::OnDown);
  _listener->onUp.Add(this, &UIElementEffect::OnUp);
}

float UIElementEffect::TriggerAction(Ref<UIElementEffectBaseAction> action) {
  if (!action) return 0;
  // This must come before `_currAction` changes, or it would stop the new action instead of the
  // old one.
  StopEffect();
  _currAction = action;
  isEnding_ = false;
  // The press outlasts the down action: when that action finishes, `isHeld_` stays true until the
  // next `StopEffect`.
  SetHeld(IsDownAction());
  if (IsShowAction()) {
    // A fade-out that has finished leaves the view transparent. Restoring it makes the view opaque
    // again before it is shown.
    if (hideAction) hideAction->Restore();
    if (activeChange && activeChangeTarget) activeChangeTarget->SetActive(true);
    SetSelectable(false);
  }
  if (IsHideAction()) {
    // Interrupting a show action in `StopEffect` has just started the countdown, so it is
    // cancelled only now.
    SetAutoHideTimeLeft(-1);
    SetSelectable(false);
  }
  // An action may finish before `StartAction` returns, as `UIElementEffectNoneAction` does, so the
  // state above must already be set.
  return action->StartAction(effectView, {this, &UIElementEffect::FinishAction});
}

void UIElementEffect::FinishAction() {
  // Read this first, since `ResetCurrAction` clears `_currAction`.
  const bool breathes = IsUpAction() || IsShowAction();
  ResetCurrAction(false);
  // If the callback has started another action, idling must not replace it.
  if (breathes && !_currAction) ShowBreathe();
}

void UIElementEffect::ResetCurrAction(bool interrupted) {
  if (IsShowAction()) {
    SetSelectable(true);
    SetAutoHideTimeLeft(autoHideTimeLength);
  }
  if (IsHideAction()) {
    if (activeChange && activeChangeTarget) activeChangeTarget->SetActive(false);
    SetSelectable(true);
  }
  // The callback may start another action, which sets `isEnding_` to false. Only reset `_currAction` if no
  // other action was started.
  isEnding_ = true;
  actionFinishCallback(interrupted);
  if (std::exchange(isEnding_, false)) _currAction = nullptr;
}

void UIElementEffect::StopEffect() {
  // While the callback runs, the old action has already ended. Skipping this block keeps its end
  // from being reported twice.
  if (_currAction && !isEnding_) {
    _currAction->StopAction();
    _currAction->Restore();
    ResetCurrAction(true);
  }
  SetHeld(false);
  if (!effectView) return;
  effectView->SetLocalScale(_scale);
  effectView->SetLocalPosition(_position);
  effectView->SetLocalEuler(_eulerAngles);
}

void UIElementEffect::Reset() {
  StopEffect();
  // Keep this after `StopEffect`, which can start the countdown when it interrupts a show action.
  SetAutoHideTimeLeft(-1);
  if (activeChange && activeChangeTarget) activeChangeTarget->SetActive(false);
}

void UIElementEffect::SetSelectable(bool selectable) {
  if (_listener) _listener->SetEnabled(selectable);
  if (_selectable) _selectable->SetInteractable(selectable);
}

void UIElementEffect::OnDown(Ref<SceneObject> /*object*/) {
  if (IsSelectable()) TriggerAction(downAction);
}
void UIElementEffect::OnUp(Ref<SceneObject> /*object*/) {
  if (IsSelectable()) TriggerAction(upAction);
}

void UIElementEffect::SetAutoHideTimeLeft(float seconds) {
  _autoHideTimeLeft = seconds;
  SetEnabled(isHeld_ || _autoHideTimeLeft > 0);
}

void UIElementEffect::SetHeld(bool held) {
  isHeld_ = held;
  SetEnabled(isHeld_ || _autoHideTimeLeft > 0);
}

void UIElementEffect::OnDeactivate() {
  // If the element becomes inactive while it is pressed, it isn't told when the player lifts the finger. So
  // end the press here.
  if (isHeld_) StopEffect();
}

void UIElementEffect::OnFrame() {
  // The component is also enabled during a press, when there may be no countdown.
  if (_autoHideTimeLeft <= 0) return;
  SetAutoHideTimeLeft(_autoHideTimeLeft - Clock::Dt());
  // With 0.01 seconds left and a frame of 0.03, the rest is -0.02, so hiding starts in this frame
  // and the check above prevents a repeat.
  if (_autoHideTimeLeft <= 0) HideAnim();
}

}  // namespace tansy
