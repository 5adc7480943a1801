#pragma once

#include <memory>
#include <string>

#include "game/widgets/effects/CurveTemplate.h"
#include "game/widgets/effects/UIElementEffectBaseAction.h"
#include "toolkit/actions/CustomAction.h"

namespace tansy {

/// An action that does nothing and ends immediately.
class UIElementEffectNoneAction final : public UIElementEffectBaseAction {
 public:
  float StartAction(Ref<Node> target, Delegate<> finishCallback) override;
};

/// The base of the actions that consist of several steps, such as scaling up and then down. The steps of all
/// subclasses are listed in `EffectOf` in the source file.
class UIElementEffectStepsAction : public UIElementEffectBaseAction {
 public:
  float StartAction(Ref<Node> target, Delegate<> finishCallback) override;
  void StopAction() override;
  void Restore() override;

 protected:
  /// Returns the duration of the first step in seconds. Overridden by actions whose template sets this
  /// duration.
  virtual float FirstSeconds() const { return 0; }

 private:
  std::shared_ptr<Tamsinkit::Actions::CustomActionState> _action;
  Ref<Node> _target;
};

/// The base of the actions that can start with a delay, so that several elements can appear one after
/// another.
class UIElementEffectDelayedAction : public UIElementEffectStepsAction {
 public:
  float delayTime = 0;

  DERIVED_MEMBERS(UIElementEffectDelayedAction, UIElementEffectBaseAction, delayTime)

 protected:
  float FirstSeconds() const override { return delayTime; }
};

/// Shrinks an element when it is pressed. `UIElementEffectClickUpAction` restores its size.
class UIElementEffectClickDownAction final : public UIElementEffectStepsAction {};
class UIElementEffectClickUpAction final : public UIElementEffectStepsAction {};
/// Waits for `delayTime` seconds without animating the element.
class UIElementEffectStableAction final : public UIElementEffectDelayedAction {};
class UIElementEffectFadeInAction final : public UIElementEffectDelayedAction {};
class UIElementEffectFadeOutAction final : public UIElementEffectDelayedAction {};
/// Shows the element like a stamp: it starts large and transparent, then shrinks to its normal size and
/// becomes opaque.
class UIElementEffectTagAction final : public UIElementEffectDelayedAction {};
/// Shows the element by making it pop up and wobble.
class UIElementEffectPendantJellyPopAction final : public UIElementEffectDelayedAction {};
/// Swings an element that appears, as if it hung on a string.
class UIElementEffectPendantSwayShowAction final : public UIElementEffectDelayedAction {};
/// Swings an element before it disappears, as if it hung on a string.
class UIElementEffectPendantSwayHideAction final : public UIElementEffectStepsAction {
 public:
  /// Duration of the first step in seconds. In this step, the element turns a little to one side, before it
  /// swings to the other.
  float act1Time = 0;

  DERIVED_MEMBERS(UIElementEffectPendantSwayHideAction, UIElementEffectBaseAction, act1Time)

 protected:
  float FirstSeconds() const override { return act1Time; }
};

/// Moves, scales and rotates the element along the curves of a `CurveTemplate`.
class UIElementEffectCurveTemplateAction final : public UIElementEffectBaseAction {
 public:
  /// Name of the template with the curves, which is in the folder `curvetemplate`.
  std::string name;
  CurveTemplateInfo info;

  /// Starts the curve template. If it doesn't exist, returns 0 and never calls the callback.
  float StartAction(Ref<Node> target, Delegate<> finishCallback) override;
  void StopAction() override;

  DERIVED_MEMBERS(UIElementEffectCurveTemplateAction, UIElementEffectBaseAction, name, info)

 private:
  Ref<CurveTemplate> _currCurve;
  Ref<Node> _target;
};

}  // namespace tansy
