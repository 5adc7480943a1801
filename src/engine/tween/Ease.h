#pragma once

#include "base/EnumNames.h"

namespace tansy {

/// How the speed of a movement changes while it runs. In: begins slowly. Out: ends slowly. Back: overshoots.
/// Elastic: swings to and fro. Bounce: bounces like a falling ball.
enum class Ease {
  /// OutQuad for a tween, Linear for a sequence.
  Default,
  Linear,
  InSine,
  OutSine,
  InOutSine,
  InQuad,
  OutQuad,
  InOutQuad,
  InCubic,
  OutCubic,
  InOutCubic,
  InQuart,
  OutQuart,
  InOutQuart,
  InQuint,
  OutQuint,
  InOutQuint,
  InExpo,
  OutExpo,
  InOutExpo,
  InCirc,
  OutCirc,
  InOutCirc,
  InBack,
  OutBack,
  InOutBack,
  InElastic,
  OutElastic,
  InOutElastic,
  InBounce,
  OutBounce,
  InOutBounce,
};
ENUM_NAMES(Ease, Default, Linear, InSine, OutSine, InOutSine, InQuad, OutQuad, InOutQuad, InCubic, OutCubic,
           InOutCubic, InQuart, OutQuart, InOutQuart, InQuint, OutQuint, InOutQuint, InExpo, OutExpo,
           InOutExpo, InCirc, OutCirc, InOutCirc, InBack, OutBack, InOutBack, InElastic, OutElastic,
           InOutElastic, InBounce, OutBounce, InOutBounce)

/// The easing formulas. They turn a time from 0 to 1 into the fraction of the movement that is done by then.
class Easing {
 public:
  using Function = float (*)(float);
  /// Returns the formula of an ease. Its result is exactly 0 at time 0 and exactly 1 at time 1; the formulas
  /// below can be slightly off there.
  static Function Of(Ease ease);

  static float SineIn(float t);
  static float SineOut(float t);
  static float SineInOut(float t);
  static float QuadIn(float t);
  static float QuadOut(float t);
  static float QuadInOut(float t);
  static float CubicIn(float t);
  static float CubicOut(float t);
  static float CubicInOut(float t);
  static float QuartIn(float t);
  static float QuartOut(float t);
  static float QuartInOut(float t);
  static float QuintIn(float t);
  static float QuintOut(float t);
  static float QuintInOut(float t);
  static float ExpoIn(float t);
  static float ExpoOut(float t);
  static float ExpoInOut(float t);
  static float CircIn(float t);
  static float CircOut(float t);
  static float CircInOut(float t);
  static float BackIn(float t);
  static float BackOut(float t);
  static float BackInOut(float t);
  static float ElasticIn(float t, float period = 0.3f);
  static float ElasticOut(float t, float period = 0.3f);
  static float ElasticInOut(float t, float period = 0.3f);
  static float BounceTime(float t);
  static float BounceIn(float t);
  static float BounceOut(float t) { return BounceTime(t); }
  static float BounceInOut(float t);
};

}  // namespace tansy
