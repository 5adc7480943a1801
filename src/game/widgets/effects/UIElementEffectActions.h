#pragma once

#include <memory>
#include <string>

#include "game/widgets/effects/CurveTemplate.h"
#include "game/widgets/effects/UIElementEffectBaseAction.h"
#include "toolkit/actions/CustomAction.h"

namespace tansy {

/// An action that does nothing and ends at once.
class UIElementEffectNoneAction final : public UIElementEffectBaseAction {
 public:
  float StartAction(Ref<Node> target, Delegate<> finishCallback) override;
};

/// The base of the actions that consist of a few steps in a row. The steps of all its subclasses are in one
/// table in the source file.
class UIElementEffectStepsAction : public UIElementEffectBaseAction {
 public:
  float StartAction(Ref<Node> target, Delegate<> finishCallback) override;
  void StopAction() override;
  void Restore() override;

 protected:
  /// Seconds of the first step, if the template defines them.
  virtual float FirstSeconds() const { return 0; }

 private:
  std::shared_ptr<Tamsinkit::Actions::CustomActionState> _action;
  Ref<Node> _target;
};

/// The base of the actions that can wait before they start, so
/// that several elements appear one after another.
class UIElementEffectDelayedAction : public UIElementEffectStepsAction {
 public:
  float delayTime = 0;

  DERIVED_MEMBERS(UIElementEffectDelayedAction, UIElementEffectBaseAction, delayTime)

 protected:
  float FirstSeconds() const override { return delayTime; }
};

/// Shrinks a pressed element. `UIElementEffectClickUpAction` lets it spring back.
class UIElementEffectClickDownAction final : public UIElementEffectStepsAction {};
class UIElementEffectClickUpAction final : public UIElementEffectStepsAction {};
/// Leaves the element as it is for a while.
class UIElementEffectStableAction final : public UIElementEffectDelayedAction {};
class UIElementEffectFadeInAction final : public UIElementEffectDelayedAction {};
class UIElementEffectFadeOutAction final : public UIElementEffectDelayedAction {};
/// Lets the element come down like a stamp.
class UIElementEffectTagAction final : public UIElementEffectDelayedAction {};
/// Lets the element pop up and wobble.
class UIElementEffectPendantJellyPopAction final : public UIElementEffectDelayedAction {};
/// Lets the element swing as if it hung on a string. There is one
/// action for its entrance and one for its exit.
class UIElementEffectPendantSwayShowAction final : public UIElementEffectDelayedAction {};
class UIElementEffectPendantSwayHideAction final : public UIElementEffectStepsAction {
 public:
  /// Seconds in which the element draws back before it swings.
  float act1Time = 0;

  DERIVED_MEMBERS(UIElementEffectPendantSwayHideAction, UIElementEffectBaseAction, act1Time)

 protected:
  float FirstSeconds() const override { return act1Time; }
};

/// Moves the element along a curve template.
class UIElementEffectCurveTemplateAction final : public UIElementEffectBaseAction {
 public:
  /// Name of the template, without "curvetemplate/".
  std::string name;
  CurveTemplateInfo info;

  /// Returns 0 if there is no such template. The callback is then never called.
  float StartAction(Ref<Node> target, Delegate<> finishCallback) override;
  void StopAction() override;

  DERIVED_MEMBERS(UIElementEffectCurveTemplateAction, UIElementEffectBaseAction, name, info)

 private:
  Ref<CurveTemplate> _currCurve;
  Ref<Node> _target;
};

}  // namespace tansy
