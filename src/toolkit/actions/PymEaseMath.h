#pragma once

namespace tansy::Tamsinkit::Actions {

/// The easing curves of actions: time from 0 to 1 in, share of the way out. Some
/// end a hair beside 0 or 1, and the game's effects are tuned to that.
class PymEaseMath {
 public:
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
  static float BounceTime(float t);
  static float BounceIn(float t);
  static float BounceOut(float t) { return BounceTime(t); }
  static float BounceInOut(float t);
  static float ElasticIn(float t, float period);
  static float ElasticOut(float t, float period);
  static float ElasticInOut(float t, float period);
};

}  // namespace tansy::Tamsinkit::Actions
