#include "game/widgets/effects/UIElementEffectActions.h"

#include <algorithm>
#include <string_view>
#include <utility>
#include <vector>

#include "base/Log.h"
#include "game/shell/assets/AssetUtility.h"
#include "toolkit/actions/CompositeActions.h"
#include "toolkit/actions/CustomActionExtension.h"
#include "toolkit/actions/InstantActions.h"
#include "toolkit/actions/IntervalActions.h"

namespace tansy {

using namespace Tamsinkit::Actions;

COMPONENT(UIElementEffectNoneAction)
COMPONENT(UIElementEffectClickDownAction)
COMPONENT(UIElementEffectClickUpAction)
COMPONENT(UIElementEffectStableAction)
COMPONENT(UIElementEffectFadeInAction)
COMPONENT(UIElementEffectFadeOutAction)
COMPONENT(UIElementEffectTagAction)
COMPONENT(UIElementEffectPendantJellyPopAction)
COMPONENT(UIElementEffectPendantSwayShowAction)
COMPONENT(UIElementEffectPendantSwayHideAction)
COMPONENT(UIElementEffectCurveTemplateAction)

namespace {

/// The value of `Step::seconds` for a step whose duration is defined in the template, by a field such as
/// `delayTime`.
constexpr float Own = -1;

struct Step {
  enum { Waits, Scales, Turns } does = Waits;
  float seconds = Own;
  /// The scale or rotation at the end of the step, relative to the element's resting pose. A scale is stored
  /// as factors for width and height, a rotation as degrees in `x`.
  Vec2 to{0, 0};
};

constexpr Step Wait;
Step Scale(float seconds, float width, float height) { return {Step::Scales, seconds, {width, height}}; }
Step Scale(float seconds, float share) { return Scale(seconds, share, share); }
Step Turn(float seconds, float degrees) { return {Step::Turns, seconds, {degrees, 0}}; }

enum class Fade { None, In, Out };
constexpr float FadeSeconds = 0.1f;

struct Effect {
  std::string_view type;
  /// Scale of the element at the start, as a factor of its scale at rest.
  float from = 1;
  /// Whether the element also fades in or out. The fade starts with the second step.
  Fade fade = Fade::None;
  std::vector<Step> steps;
};

const Effect& EffectOf(std::string_view type) {
  static const std::vector<Effect> effects = {
      {"UIElementEffectClickDownAction", 1, Fade::None, {Scale(0.16666667f, 0.85f)}},
      {"UIElementEffectClickUpAction", 0.85f, Fade::None, {Scale(0.1f, 1)}},
      {"UIElementEffectStableAction", 1, Fade::None, {Wait}},
      {"UIElementEffectFadeInAction", 0.9f, Fade::In, {Wait, Scale(0.1f, 1)}},
      {"UIElementEffectFadeOutAction", 1, Fade::Out, {Wait, Scale(0.1f, 0.9f)}},
      {"UIElementEffectTagAction",
       3,
       Fade::In,
       {Wait, Scale(0.13333334f, 0.8f), Scale(0.16666667f, 1.05f), Scale(0.16666667f, 1)}},
      {"UIElementEffectPendantJellyPopAction",
       0,
       Fade::None,
       {Wait, Scale(0.2f, 1.1f, 1.05f), Scale(0.0833f, 0.95f, 0.85f), Scale(0.0833f, 1, 1.05f),
        Scale(0.125f, 0.95f), Scale(0.167f, 1)}},
      {"UIElementEffectPendantSwayShowAction",
       1,
       Fade::None,
       {Wait, Turn(0, 22.2f), Turn(0.2f, -6.5f), Turn(0.26666668f, 5.55f), Turn(0.23333333f, -3.7f),
        Turn(0.26666668f, 0)}},
      {"UIElementEffectPendantSwayHideAction",
       1,
       Fade::None,
       {Turn(Own, -7.5f), Turn(0.2f, 16.9f), Turn(0.26666668f, 0)}},
  };
  const auto found = std::find_if(effects.begin(), effects.end(),
                                  [type](const Effect& effect) { return effect.type == type; });
  if (found == effects.end()) throw ArgumentError("There are no steps for " + std::string(type));
  return *found;
}

}  // namespace

float UIElementEffectNoneAction::StartAction(Ref<Node> target, Delegate<> finishCallback) {
  UIElementEffectBaseAction::StartAction(target, std::move(finishCallback));
  FinishAction();
  return 0;
}

float UIElementEffectStepsAction::StartAction(Ref<Node> target, Delegate<> finishCallback) {
  UIElementEffectBaseAction::StartAction(target, std::move(finishCallback));
  if (!target) return 0;
  const Effect& effect = EffectOf(Type().name);
  const Vec3 scale = target->LocalScale(), degrees = target->LocalEuler();
  // The element's normal scale along the z axis. Elements that grow from nothing always get 1.
  const float depth = effect.from == 0 ? 1 : scale.z;

  const auto make = [&](const Step& step) -> FiniteAction {
    const float seconds = step.seconds == Own ? FirstSeconds() : step.seconds;
    if (step.does == Step::Scales)
      return Make<PymScaleTo>(seconds, scale.x * step.to.x, scale.y * step.to.y, depth * step.to.y);
    if (step.does == Step::Turns) return Make<PymRotateTo>(seconds, degrees + Vec3(0, 0, step.to.x));
    return Make<PymDelayTime>(seconds);
  };
  std::vector<FiniteAction> actions;
  for (const Step& step : effect.steps) actions.push_back(make(step));
  if (effect.fade != Fade::None) {
    const FiniteAction fade = effect.fade == Fade::In ? FiniteAction(Make<PymFadeIn>(FadeSeconds))
                                                      : FiniteAction(Make<PymFadeOut>(FadeSeconds));
    const std::vector<FiniteAction> others(actions.begin() + 1, actions.end());
    actions = {actions.front(), Make<PymSpawn>(Make<PymSequence>(others), fade)};
  }
  actions.push_back(Make<TamsinCallFunc>(this, &UIElementEffectStepsAction::FinishAction));

  if (effect.from != 1) target->SetLocalScale(scale * effect.from);
  if (effect.fade == Fade::In) CustomActionExtension::setOpacity(target, 0);
  const FiniteAction sequence = Make<PymSequence>(actions);
  _target = target;
  _action = CustomActionExtension::RunAction(target, sequence);
  return sequence->Duration();
}

void UIElementEffectStepsAction::StopAction() {
  if (!_action) return;
  CustomActionManager::StopAction(std::exchange(_action, nullptr));
  // Make the element opaque. Otherwise, it would stay half transparent if it was stopped while fading in.
  if (EffectOf(Type().name).fade == Fade::In) CustomActionExtension::setOpacity(_target, 1);
}

void UIElementEffectStepsAction::Restore() {
  const Ref<Node> faded = std::exchange(_target, nullptr);
  if (faded && EffectOf(Type().name).fade == Fade::Out) CustomActionExtension::setOpacity(faded, 1);
}

float UIElementEffectCurveTemplateAction::StartAction(Ref<Node> target, Delegate<> finishCallback) {
  UIElementEffectBaseAction::StartAction(target, std::move(finishCallback));
  if (!target) return 0;
  const Ref<CurveTemplate> curve = AssetUtility::CreateCurveTemplate(name);
  if (!curve) {
    Log::Warning(Object().Path() + " moves by \"" + name + "\", which is no curve template");
    return 0;
  }
  _currCurve = curve;
  _target = target;
  curve->Object().SetParent(target->Object(), Keep::Local);
  curve->info.SetInfo(info);
  curve->target = target;
  curve->endCallBack = {this, &UIElementEffectCurveTemplateAction::FinishAction};
  curve->interruptCallBack = {this, &UIElementEffectCurveTemplateAction::StopAction};
  // Read the duration before the start: an animation without a duration ends immediately, which destroys
  // `curve`.
  const float seconds = curve->Length();
  curve->SetIsExecute(true);
  return seconds;
}

void UIElementEffectCurveTemplateAction::StopAction() {
  const Ref<CurveTemplate> curve = std::exchange(_currCurve, nullptr);
  if (curve && curve->target == _target) curve->SetIsExecute(false);
}

}  // namespace tansy
