#pragma once

#include <string>
#include <string_view>

#include "base/Delegate.h"
#include "engine/tween/Curve.h"
#include "engine/tween/Ease.h"
#include "engine/tween/TweenProperty.h"

namespace tansy {

class AudioSource;
class Camera;
class CanvasGroup;
class Drawable;
class Image;
class Node;
class Rect;
class Slider;
struct TweenRun;

/// How a tween repeats. Restart: again from the start value. BackAndForth: alternately in both directions.
/// Incremental: onwards from the value reached so far, by the same amount each time.
enum class Loop { Restart, BackAndForth, Incremental };
ENUM_NAMES(Loop, Restart, BackAndForth, Incremental)

/// The strength and the style of `ShakePosition` and `ShakeRotation`.
struct Shaking {
  /// Greatest movement to either side, on each axis; for `ShakeRotation`, in degrees.
  Vec3 strength{1, 1, 1};
  /// Swings per second.
  int vibrato = 10;
  /// Degrees by which the direction may vary: 0 shakes along one line, 180 in any direction.
  float randomness = 90;
  /// Whether the shaking grows weaker towards the end.
  bool fades = true;
};

/// Moves a value over time:
///
///     Tween::Alpha(mainGroup, 1, 0.15f).Ease(Ease::Linear).OnComplete(this, [this] { Refresh(); });
///
/// The engine updates a tween from the next frame on, in game time, whether its target is active or not. A
/// tween reads the start value when it begins, sets the exact end value when it ends, and then frees itself.
/// If its target is destroyed, it ends without calling any handler.
///
/// A `Tween` object only refers to the running tween: keep it to control the tween later, or discard it. Once
/// the tween is freed, the object converts to false and its functions do nothing.
class Tween {
 public:
  Tween() = default;
  explicit operator bool() const { return run_.Exists(); }

  // --- What moves, where to, in how many seconds ---------------------------------

  static Tween Position(Ref<Node> node, Vec3 to, float seconds);
  static Tween PositionX(Ref<Node> node, float to, float seconds);
  static Tween PositionY(Ref<Node> node, float to, float seconds);
  static Tween PositionZ(Ref<Node> node, float to, float seconds);
  static Tween LocalPosition(Ref<Node> node, Vec3 to, float seconds);
  static Tween LocalX(Ref<Node> node, float to, float seconds);
  static Tween LocalY(Ref<Node> node, float to, float seconds);
  static Tween LocalZ(Ref<Node> node, float to, float seconds);
  static Tween AnchoredPos(Ref<Rect> rect, Vec2 to, float seconds);
  static Tween AnchoredX(Ref<Rect> rect, float to, float seconds);
  static Tween AnchoredY(Ref<Rect> rect, float to, float seconds);
  static Tween Size(Ref<Rect> rect, Vec2 to, float seconds);
  static Tween Scale(Ref<Node> node, float to, float seconds);
  static Tween Scale(Ref<Node> node, Vec3 to, float seconds);
  static Tween ScaleX(Ref<Node> node, float to, float seconds);
  static Tween ScaleY(Ref<Node> node, float to, float seconds);
  /// Turns the node to these angles in the world, in degrees around x, y and z. Takes the shorter way round;
  /// with `Relative`, turns by the full angles.
  static Tween Rotation(Ref<Node> node, Vec3 to, float seconds);
  /// Turns the node like `Rotation`, but to angles relative to its parent.
  static Tween LocalRotation(Ref<Node> node, Vec3 to, float seconds);

  static Tween Alpha(Ref<CanvasGroup> group, float to, float seconds);
  static Tween Alpha(Ref<Drawable> drawable, float to, float seconds);
  static Tween Color(Ref<Drawable> drawable, tansy::Color to, float seconds);
  static Tween Fill(Ref<Image> image, float to, float seconds);
  static Tween SliderValue(Ref<Slider> slider, float to, float seconds);
  static Tween Volume(Ref<AudioSource> source, float to, float seconds);
  static Tween OrthographicSize(Ref<Camera> camera, float to, float seconds);

  /// Changes any other value that has a getter and a setter:
  ///
  ///     Tween::Of<&ColorEffect::Factor, &ColorEffect::SetFactor>(effect, 1, 0.5f);
  ///
  /// If the value is a vector, `Part` can select a single number of it: 0 is x, 1 is y.
  template <auto Get, typename Getter<Get>::Setter Set, int Part = -1>
  static Tween Of(Ref<typename Getter<Get>::Target> target, typename MemberProperty<Get, Set, Part>::Value to,
                  float seconds) {
    static constexpr MemberProperty<Get, Set, Part> property;
    return Start(*target, property, ToNumbers(to), seconds);
  }
  /// Calls `step` with the current number in every frame. In the overload with an `owner`, that component
  /// becomes the target of the tween: `StopAll` stops the tween, and it ends when the component is destroyed.
  static Tween Value(float from, float to, float seconds, Delegate<float> step);
  template <class Owner, class Function>
  static Tween Value(float from, float to, float seconds, Owner* owner, Function step) {
    return Value(from, to, seconds, Delegate<float>(owner, step)).For(owner);
  }

  /// Moves the node to `to` along a curve that bends towards `via` without reaching it.
  static Tween Arc(Ref<Node> node, Vec3 via, Vec3 to, float seconds);
  /// Changes the scale by `amount` and swings back to where it was. If a punch with the same name still runs
  /// on the node, it is ended first, so that quick taps don't add up.
  static Tween Punch(Ref<Node> node, Vec3 amount, float seconds, std::string name = "");
  /// Shakes the local position, which ends where it was.
  static Tween ShakePosition(Ref<Node> node, float seconds, const Shaking& shaking = {});
  /// Shakes the local rotation, which ends where it was.
  static Tween ShakeRotation(Ref<Node> node, float seconds, const Shaking& shaking = {});

  // --- Options --------------------------------------------------------------------

  Tween Ease(tansy::Ease ease) const;
  /// Sets a curve to use in place of an ease. It is evaluated at times from 0 to 1, the beginning and the end
  /// of the tween.
  Tween Ease(Curve curve) const;
  /// Sets how many seconds to wait before the tween begins. Its repetitions follow without a delay.
  Tween Delay(float seconds) const;
  /// Makes the end value relative: it is added to the start value.
  Tween Relative() const;
  /// Reverses the direction: sets the given value immediately, and moves from there back to the value that
  /// was there before.
  Tween From() const;
  /// Plays the tween `count` times in all; -1 repeats it forever.
  Tween Loops(int count, Loop loop = Loop::Restart) const;
  /// Names the tween for `StopById`.
  Tween Id(std::string id) const;
  /// Makes the tween ignore the time scale.
  Tween Unscaled() const;
  /// Keeps the tween after its end, so that it can be rewound, until it is stopped or its target is
  /// destroyed.
  Tween KeepAfterEnd() const;

  /// Adds a handler that is called when the tween reaches its end, or when `Complete` is called.
  Tween OnComplete(Delegate<> handler) const;
  template <class Owner, class Function>
  Tween OnComplete(Owner* owner, Function function) const {
    return OnComplete(Delegate<>(owner, function));
  }
  /// Adds a handler that is called when the tween ends, after the handlers of `OnComplete`, or when it is
  /// stopped early. Not called if the target is destroyed. With `KeepAfterEnd`, only called if the tween is
  /// stopped.
  Tween OnStopped(Delegate<> handler) const;
  template <class Owner, class Function>
  Tween OnStopped(Owner* owner, Function function) const {
    return OnStopped(Delegate<>(owner, function));
  }

  // --- Control ----------------------------------------------------------------------

  /// Ends the tween and leaves the value as it is.
  void Stop() const;
  /// Jumps to the end of the last repetition, and calls the handlers of OnComplete and OnStopped before it
  /// returns. Handlers that were added to a sequence by `Sequence::Call` are skipped. A tween that repeats
  /// forever is only stopped.
  void Complete() const;
  void Pause() const;
  void Play() const;
  /// Restores the start values and pauses the tween there until `Play`.
  void Rewind() const;

  bool IsPlaying() const;
  /// Whether the tween has reached its end. Use it only together with `KeepAfterEnd`: other tweens are freed
  /// at their end, and then this function returns false.
  bool IsComplete() const;
  /// Returns the duration in seconds, without delay and repetitions.
  float LoopDuration() const;

  /// Stops all tweens that change this component. Tweens of other components on the same object, such as its
  /// node, continue. In a sequence, only the steps that change this component are stopped.
  static void StopAll(Ref<Component> target);
  /// Stops all tweens with this name, which `Id` has set.
  static void StopById(std::string_view id);

 protected:
  explicit Tween(TweenRun& run);

 private:
  friend class Sequence;
  static Tween Start(Component& target, const TweenProperty& property, const Vec4& to, float seconds);
  static Tween Shake(const Tween& still, float seconds, const Shaking& shaking);
  template <class Owner>
  Tween For(Owner* owner) const {
    if constexpr (std::is_convertible_v<Owner*, Component*>) SetTarget(owner);
    return *this;
  }
  void SetTarget(Ref<Component> target) const;

  Ref<TweenRun> run_;
};

}  // namespace tansy
