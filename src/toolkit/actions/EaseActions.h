#pragma once

#include <cmath>
#include <functional>

#include "toolkit/actions/CompositeActions.h"
#include "toolkit/actions/PymEaseMath.h"

// Wrappers that change the timing of an action, so that a move starts slowly, overshoots or
// bounces: `Make<PymEaseBackOut>(move)`. The effects of this game use a `Tween` instead.

namespace tansy::Tamsinkit::Actions {

/// Base class of the easing actions. `CustomActionEase` itself leaves the timing unchanged.
/// Unused by this game.
class CustomActionEase : public PymFiniteTimeAction {
 public:
  explicit CustomActionEase(FiniteAction action)
      : PymFiniteTimeAction(action->Duration()), InnerAction(std::move(action)) {}
  std::shared_ptr<CustomActionState> StartAction(Ref<SceneObject> target) override;
  FiniteAction Reverse() const override { return Make<CustomActionEase>(InnerAction->Reverse()); }
  /// Returns the progress of the inner action when the fraction `t` of the duration has elapsed. 0 is its
  /// start and 1 its end; a curve that overshoots also returns values outside this range.
  virtual float Ease(float t) const { return t; }

  FiniteAction InnerAction;
};

/// Applies one of the curves of `PymEaseMath`. The reversed action, which `Reverse` returns, applies the
/// curve `Back` instead. Unused by this game.
template <float (*Curve)(float), float (*Back)(float)>
class CurveEase : public CustomActionEase {
 public:
  using CustomActionEase::CustomActionEase;
  FiniteAction Reverse() const override { return Make<CurveEase<Back, Curve>>(InnerAction->Reverse()); }
  float Ease(float t) const override { return Curve(t); }
};

using PymEaseSineIn = CurveEase<PymEaseMath::SineIn, PymEaseMath::SineOut>;
using PymEaseSineOut = CurveEase<PymEaseMath::SineOut, PymEaseMath::SineIn>;
using PymEaseSineInOut = CurveEase<PymEaseMath::SineInOut, PymEaseMath::SineInOut>;
using PymEaseQuadIn = CurveEase<PymEaseMath::QuadIn, PymEaseMath::QuadOut>;
using PymEaseQuadOut = CurveEase<PymEaseMath::QuadOut, PymEaseMath::QuadIn>;
using PymEaseQuadInOut = CurveEase<PymEaseMath::QuadInOut, PymEaseMath::QuadInOut>;
using PymEaseCubicIn = CurveEase<PymEaseMath::CubicIn, PymEaseMath::CubicOut>;
using PymEaseCubicOut = CurveEase<PymEaseMath::CubicOut, PymEaseMath::CubicIn>;
using PymEaseCubicInOut = CurveEase<PymEaseMath::CubicInOut, PymEaseMath::CubicInOut>;
using PymEaseQuartIn = CurveEase<PymEaseMath::QuartIn, PymEaseMath::QuartOut>;
using PymEaseQuartOut = CurveEase<PymEaseMath::QuartOut, PymEaseMath::QuartIn>;
using PymEaseQuartInOut = CurveEase<PymEaseMath::QuartInOut, PymEaseMath::QuartInOut>;
using PymEaseQuintIn = CurveEase<PymEaseMath::QuintIn, PymEaseMath::QuintOut>;
using PymEaseQuintOut = CurveEase<PymEaseMath::QuintOut, PymEaseMath::QuintIn>;
using PymEaseQuintInOut = CurveEase<PymEaseMath::QuintInOut, PymEaseMath::QuintInOut>;
using PymEaseExponentialIn = CurveEase<PymEaseMath::ExpoIn, PymEaseMath::ExpoOut>;
using PymEaseExponentialOut = CurveEase<PymEaseMath::ExpoOut, PymEaseMath::ExpoIn>;
using PymEaseExponentialInOut = CurveEase<PymEaseMath::ExpoInOut, PymEaseMath::ExpoInOut>;
using PymEaseCircIn = CurveEase<PymEaseMath::CircIn, PymEaseMath::CircOut>;
using PymEaseCircOut = CurveEase<PymEaseMath::CircOut, PymEaseMath::CircIn>;
using PymEaseCircInOut = CurveEase<PymEaseMath::CircInOut, PymEaseMath::CircInOut>;
using PymEaseBackIn = CurveEase<PymEaseMath::BackIn, PymEaseMath::BackOut>;
using PymEaseBackOut = CurveEase<PymEaseMath::BackOut, PymEaseMath::BackIn>;
using PymEaseBackInOut = CurveEase<PymEaseMath::BackInOut, PymEaseMath::BackInOut>;
using PymEaseBounceIn = CurveEase<PymEaseMath::BounceIn, PymEaseMath::BounceOut>;
using PymEaseBounceOut = CurveEase<PymEaseMath::BounceOut, PymEaseMath::BounceIn>;
using PymEaseBounceInOut = CurveEase<PymEaseMath::BounceInOut, PymEaseMath::BounceInOut>;

/// Base class of the elastic easing actions. `PymEaseElastic` itself leaves the timing unchanged.
/// Unused by this game.
class PymEaseElastic : public CustomActionEase {
 public:
  explicit PymEaseElastic(FiniteAction action, float period = 0.3f)
      : CustomActionEase(std::move(action)), Period(period) {}
  FiniteAction Reverse() const override { return nullptr; }

  float Period;
};

template <float (*Curve)(float, float), float (*Back)(float, float)>
class SpringEase : public PymEaseElastic {
 public:
  using PymEaseElastic::PymEaseElastic;
  FiniteAction Reverse() const override {
    return Make<SpringEase<Back, Curve>>(InnerAction->Reverse(), Period);
  }
  float Ease(float t) const override { return Curve(t, Period); }
};

using PymEaseElasticIn = SpringEase<PymEaseMath::ElasticIn, PymEaseMath::ElasticOut>;
using PymEaseElasticOut = SpringEase<PymEaseMath::ElasticOut, PymEaseMath::ElasticIn>;
using PymEaseElasticInOut = SpringEase<PymEaseMath::ElasticInOut, PymEaseMath::ElasticInOut>;

/// Base class of the easing actions whose curve is a power of the elapsed time, with `Rate` as the exponent.
/// `PymEaseRateAction` itself applies an exponential curve and ignores `Rate`. Unused by this game.
class PymEaseRateAction : public CustomActionEase {
 public:
  PymEaseRateAction(FiniteAction action, float rate) : CustomActionEase(std::move(action)), Rate(rate) {}
  FiniteAction Reverse() const override { return Make<PymEaseRateAction>(InnerAction->Reverse(), 1 / Rate); }
  float Ease(float t) const override { return PymEaseMath::ExpoOut(t); }

  float Rate;

 protected:
  static float Power(float t, float rate) { return static_cast<float>(std::pow(double{t}, double{rate})); }
};

class PymEaseIn : public PymEaseRateAction {
 public:
  using PymEaseRateAction::PymEaseRateAction;
  FiniteAction Reverse() const override { return Make<PymEaseIn>(InnerAction->Reverse(), 1 / Rate); }
  float Ease(float t) const override { return Power(t, Rate); }
};

class PymEaseOut : public PymEaseRateAction {
 public:
  using PymEaseRateAction::PymEaseRateAction;
  FiniteAction Reverse() const override { return Make<PymEaseOut>(InnerAction->Reverse(), 1 / Rate); }
  float Ease(float t) const override { return Power(t, 1 / Rate); }
};

class PymEaseInOut : public PymEaseRateAction {
 public:
  using PymEaseRateAction::PymEaseRateAction;
  FiniteAction Reverse() const override { return Make<PymEaseInOut>(InnerAction->Reverse(), Rate); }
  float Ease(float t) const override {
    return t < 0.5f ? 0.5f * Power(2 * t, Rate) : 1 - 0.5f * Power(2 - 2 * t, Rate);
  }
};

/// Applies a curve that the caller provides. Unused by this game.
class PymEaseCustom : public CustomActionEase {
 public:
  PymEaseCustom(FiniteAction action, std::function<float(float)> easeFunc)
      : CustomActionEase(std::move(action)), EaseFunc(std::move(easeFunc)) {}
  FiniteAction Reverse() const override;
  float Ease(float t) const override { return EaseFunc(t); }

  std::function<float(float)> EaseFunc;
};

}  // namespace tansy::Tamsinkit::Actions
