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

/// What each further pass of a loop does: the same again from the start, the way
/// back, or the same change once more on top.
enum class Loop { Restart, BackAndForth, Incremental };
ENUM_NAMES(Loop, Restart, BackAndForth, Incremental)

/// How something trembles.
struct Shaking {
  /// How far to each side, on each axis.
  Vec3 strength{1, 1, 1};
  /// Swings in a second.
  int vibrato = 10;
  /// 0 swings along one line, 180 anywhere.
  float randomness = 90;
  /// Whether it dies away towards the end.
  bool fades = true;
};

/// Moves a value over time:
///
///     Tween::Alpha(mainGroup, 1, 0.15f).Ease(Ease::Linear).OnComplete(this, [this] { Refresh(); });
///
/// A tween runs by itself from the next frame on, in game time, whether its target
/// is active or not. It reads the start value when it begins, sets the exact end
/// value when it ends, and then frees itself; when its target is destroyed it ends
/// without a word. A Tween only names it: keep it to stop it later, or let it go.
/// Once freed it reads as none, and telling none to do something does nothing.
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
  /// Degrees around x, y and z, the short way round. Relative ones spin as far as they say.
  static Tween Rotation(Ref<Node> node, Vec3 to, float seconds);
  static Tween LocalRotation(Ref<Node> node, Vec3 to, float seconds);

  static Tween Alpha(Ref<CanvasGroup> group, float to, float seconds);
  static Tween Alpha(Ref<Drawable> drawable, float to, float seconds);
  static Tween Color(Ref<Drawable> drawable, tansy::Color to, float seconds);
  static Tween Fill(Ref<Image> image, float to, float seconds);
  static Tween SliderValue(Ref<Slider> slider, float to, float seconds);
  static Tween Volume(Ref<AudioSource> source, float to, float seconds);
  static Tween OrthographicSize(Ref<Camera> camera, float to, float seconds);

  /// Any other value that has a getter and a setter, or one number of a vector:
  ///
  ///     Tween::Of<&ColorEffect::Factor, &ColorEffect::SetFactor>(effect, 1, 0.5f);
  template <auto Get, typename Getter<Get>::Setter Set, int Part = -1>
  static Tween Of(Ref<typename Getter<Get>::Target> target, typename MemberProperty<Get, Set, Part>::Value to,
                  float seconds) {
    static constexpr MemberProperty<Get, Set, Part> property;
    return Start(*target, property, ToNumbers(to), seconds);
  }
  /// Hands a number to the step in every frame. An owner counts as its target.
  static Tween Value(float from, float to, float seconds, Delegate<float> step);
  template <class Owner, class Function>
  static Tween Value(float from, float to, float seconds, Owner* owner, Function step) {
    return Value(from, to, seconds, Delegate<float>(owner, step)).For(owner);
  }

  /// The position, on a curved way that leaves towards `via` and arrives from there.
  static Tween Arc(Ref<Node> node, Vec3 via, Vec3 to, float seconds);
  /// The scale jumps by an amount and swings back. One of the same name on the same
  /// node gives way, so that quick taps leave the scale as it was.
  static Tween Punch(Ref<Node> node, Vec3 amount, float seconds, std::string name = "");
  /// The local position or rotation trembles and ends where it was.
  static Tween ShakePosition(Ref<Node> node, float seconds, const Shaking& shaking = {});
  static Tween ShakeRotation(Ref<Node> node, float seconds, const Shaking& shaking = {});

  // --- How ------------------------------------------------------------------------

  Tween Ease(tansy::Ease ease) const;
  /// A curve over the times 0 to 1.
  Tween Ease(Curve curve) const;
  /// Once, before the first pass.
  Tween Delay(float seconds) const;
  /// The value is added to what the tween finds.
  Tween Relative() const;
  /// Sets the given value at once and runs back to the one found.
  Tween From() const;
  /// How many passes; -1 never ends.
  Tween Loops(int count, Loop loop = Loop::Restart) const;
  /// For StopById.
  Tween Id(std::string id) const;
  /// On the clock that ignores the time scale.
  Tween Unscaled() const;
  /// Stays after its end, for Rewind, until it is stopped or its target is gone.
  Tween Keep() const;

  /// At its end, or when it is made to complete.
  Tween OnComplete(Delegate<> handler) const;
  template <class Owner, class Function>
  Tween OnComplete(Owner* owner, Function function) const {
    return OnComplete(Delegate<>(owner, function));
  }
  /// When it is over for good: after OnComplete, or when it is stopped before.
  Tween OnStopped(Delegate<> handler) const;
  template <class Owner, class Function>
  Tween OnStopped(Owner* owner, Function function) const {
    return OnStopped(Delegate<>(owner, function));
  }

  // --- Control ----------------------------------------------------------------------

  /// Leaves the value where it is.
  void Stop() const;
  /// Jumps to the end of the last pass and runs OnComplete and OnStopped, inside the
  /// call. The calls of a sequence on the way there are left out. One without end
  /// just stops.
  void Complete() const;
  void Pause() const;
  void Play() const;
  /// Back to the start values, and waits there for Play.
  void Rewind() const;

  bool IsPlaying() const;
  bool IsComplete() const;
  /// Seconds of one pass.
  float LoopDuration() const;

  /// Stops what runs on this very component: a canvas group is not its node. A
  /// sequence goes on without its steps on the component.
  static void StopAll(Ref<Component> target);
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
