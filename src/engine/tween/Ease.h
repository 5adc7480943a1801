#pragma once

#include "base/EnumNames.h"

namespace tansy {

/// How a movement spreads over its time: In begins slowly, Out ends slowly. Back
/// overshoots, Elastic springs, Bounce falls and bounces.
enum class Ease {
  /// What fits without being told: OutQuad for a tween, Linear for a sequence.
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

/// The easing formulas: time from 0 to 1 in, share of the way out.
class Easing {
 public:
  using Function = float (*)(float);
  /// The formula of an ease, but exactly 0 at the beginning and 1 at the end,
  /// where some of those below lie a hair beside.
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
