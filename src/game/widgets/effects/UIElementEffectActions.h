#pragma once

#include <memory>
#include <string>

#include "game/widgets/effects/CurveTemplate.h"
#include "game/widgets/effects/UIElementEffectBaseAction.h"
#include "toolkit/actions/CustomAction.h"

namespace tansy {

/// Over at once.
class UIElementEffectNoneAction final : public UIElementEffectBaseAction {
 public:
  float StartAction(Ref<Node> target, Delegate<> finishCallback) override;
};

/// Base of the effects that are a few steps in a row. What they do stands in one table in
/// the source file, a row for each of the types below.
class UIElementEffectStepsAction : public UIElementEffectBaseAction {
 public:
  float StartAction(Ref<Node> target, Delegate<> finishCallback) override;
  void StopAction() override;
  void Restore() override;

 protected:
  /// How long the first step takes, for those that leave it to their template.
  virtual float FirstSeconds() const { return 0; }

 private:
  std::shared_ptr<Tamsinkit::Actions::CustomActionState> _action;
  Ref<Node> _target;
};

/// Base of those that can wait first, so that elements come one after another.
class UIElementEffectDelayedAction : public UIElementEffectStepsAction {
 public:
  float delayTime = 0;

  DERIVED_MEMBERS(UIElementEffectDelayedAction, UIElementEffectBaseAction, delayTime)

 protected:
  float FirstSeconds() const override { return delayTime; }
};

/// Yields under the finger, and springs back.
class UIElementEffectClickDownAction final : public UIElementEffectStepsAction {};
class UIElementEffectClickUpAction final : public UIElementEffectStepsAction {};
/// Stays as it is for a while.
class UIElementEffectStableAction final : public UIElementEffectDelayedAction {};
class UIElementEffectFadeInAction final : public UIElementEffectDelayedAction {};
class UIElementEffectFadeOutAction final : public UIElementEffectDelayedAction {};
/// Comes down like a stamp.
class UIElementEffectTagAction final : public UIElementEffectDelayedAction {};
/// Pops up and wobbles.
class UIElementEffectPendantJellyPopAction final : public UIElementEffectDelayedAction {};
/// Swings like something on a string, to greet and to leave.
class UIElementEffectPendantSwayShowAction final : public UIElementEffectDelayedAction {};
class UIElementEffectPendantSwayHideAction final : public UIElementEffectStepsAction {
 public:
  /// Seconds of drawing back before it swings.
  float act1Time = 0;

  DERIVED_MEMBERS(UIElementEffectPendantSwayHideAction, UIElementEffectBaseAction, act1Time)

 protected:
  float FirstSeconds() const override { return act1Time; }
};

/// Follows a curve template.
class UIElementEffectCurveTemplateAction final : public UIElementEffectBaseAction {
 public:
  /// Below "curvetemplate/".
  std::string name;
  CurveTemplateInfo info;

  /// 0 for a name that is no template; the callback is then never called.
  float StartAction(Ref<Node> target, Delegate<> finishCallback) override;
  void StopAction() override;

  DERIVED_MEMBERS(UIElementEffectCurveTemplateAction, UIElementEffectBaseAction, name, info)

 private:
  Ref<CurveTemplate> _currCurve;
  Ref<Node> _target;
};

}  // namespace tansy
