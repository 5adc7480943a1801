/*
 * Sets up tweens: each gets a run from `Tweens::New` with an end value and a duration. Plain
 * movements pass a getter and a setter through `Of` to `Start`. Arcs, punches and shakes begin as
 * such a movement and then put a `way` function into the run's extras, which replaces the straight
 * mix of `from` and `to`. The start value of a property isn't read here but when the run first
 * shows a value, so a `way` has to take `from` out of the run it is given.
 */
#include <algorithm>
#include <cmath>
#include <glm/common.hpp>
#include <glm/trigonometric.hpp>

#include "base/Random.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Camera.h"
#include "engine/core/Node.h"
#include "engine/tween/TweenRun.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/controls/Slider.h"

namespace tansy {

// The run keeps only the address of `property`, which therefore has to outlive it; callers pass
// static objects. A duration that is zero, negative or NaN becomes 0, and then `PlaceAt` goes
// straight to the end of the last repetition.
Tween Tween::Start(Component& target, const TweenProperty& property, const Vec4& to, float seconds) {
  TweenRun& run = Tweens::New();
  run.property = &property;
  run.target = target;
  run.to = to;
  run.duration = seconds > 0 ? seconds : 0;
  return Tween(run);
}

// --- Values of components ------------------------------------------------------------

Tween Tween::Position(Ref<Node> node, Vec3 to, float seconds) {
  return Of<&Node::Position, &Node::SetPosition>(node, to, seconds);
}
// With a part index, `Write` fetches the current vector and replaces one number in it, so tweens
// of x and y can run on the same node at once.
Tween Tween::PositionX(Ref<Node> node, float to, float seconds) {
  return Of<&Node::Position, &Node::SetPosition, 0>(node, to, seconds);
}
Tween Tween::PositionY(Ref<Node> node, float to, float seconds) {
  return Of<&Node::Position, &Node::SetPosition, 1>(node, to, seconds);
}
Tween Tween::PositionZ(Ref<Node> node, float to, float seconds) {
  return Of<&Node::Position, &Node::SetPosition, 2>(node, to, seconds);
}
Tween Tween::LocalPosition(Ref<Node> node, Vec3 to, float seconds) {
  return Of<&Node::LocalPosition, &Node::SetLocalPosition>(node, to, seconds);
}
Tween Tween::LocalX(Ref<Node> node, float to, float seconds) {
  return Of<&Node::LocalPosition, &Node::SetLocalPosition, 0>(node, to, seconds);
}
Tween Tween::LocalY(Ref<Node> node, float to, float seconds) {
  return Of<&Node::LocalPosition, &Node::SetLocalPosition, 1>(node, to, seconds);
}
Tween Tween::LocalZ(Ref<Node> node, float to, float seconds) {
  return Of<&Node::LocalPosition, &Node::SetLocalPosition, 2>(node, to, seconds);
}
Tween Tween::AnchoredPos(Ref<Rect> rect, Vec2 to, float seconds) {
  return Of<&Rect::AnchoredPos, &Rect::SetAnchoredPos>(rect, to, seconds);
}
Tween Tween::AnchoredX(Ref<Rect> rect, float to, float seconds) {
  return Of<&Rect::AnchoredPos, &Rect::SetAnchoredPos, 0>(rect, to, seconds);
}
Tween Tween::AnchoredY(Ref<Rect> rect, float to, float seconds) {
  return Of<&Rect::AnchoredPos, &Rect::SetAnchoredPos, 1>(rect, to, seconds);
}
Tween Tween::Size(Ref<Rect> rect, Vec2 to, float seconds) {
  return Of<&Rect::Size, &Rect::SetSize>(rect, to, seconds);
}
Tween Tween::Scale(Ref<Node> node, float to, float seconds) { return Scale(node, Vec3(to, to, to), seconds); }
Tween Tween::Scale(Ref<Node> node, Vec3 to, float seconds) {
  return Of<&Node::LocalScale, &Node::SetLocalScale>(node, to, seconds);
}
Tween Tween::ScaleX(Ref<Node> node, float to, float seconds) {
  return Of<&Node::LocalScale, &Node::SetLocalScale, 0>(node, to, seconds);
}
Tween Tween::ScaleY(Ref<Node> node, float to, float seconds) {
  return Of<&Node::LocalScale, &Node::SetLocalScale, 1>(node, to, seconds);
}

// Doesn't use `Of`, whose property is no turn. With `isTurn`, a turn from 350 to 10 degrees starts
// at -10 and moves 20 degrees forwards instead of 340 back.
Tween Tween::Rotation(Ref<Node> node, Vec3 to, float seconds) {
  static constexpr MemberProperty<&Node::Euler, &Node::SetEuler> turn(true);
  return Start(*node, turn, ToNumbers(to), seconds);
}
Tween Tween::LocalRotation(Ref<Node> node, Vec3 to, float seconds) {
  static constexpr MemberProperty<&Node::LocalEuler, &Node::SetLocalEuler> turn(true);
  return Start(*node, turn, ToNumbers(to), seconds);
}

Tween Tween::Alpha(Ref<CanvasGroup> group, float to, float seconds) {
  return Of<&CanvasGroup::Alpha, &CanvasGroup::SetAlpha>(group, to, seconds);
}
Tween Tween::Alpha(Ref<Drawable> drawable, float to, float seconds) {
  return Of<&Drawable::Alpha, &Drawable::SetAlpha>(drawable, to, seconds);
}
Tween Tween::Color(Ref<Drawable> drawable, tansy::Color to, float seconds) {
  return Of<&Drawable::GetColor, &Drawable::SetColor>(drawable, to, seconds);
}
Tween Tween::Fill(Ref<Image> image, float to, float seconds) {
  return Of<&Image::FillAmount, &Image::SetFillAmount>(image, to, seconds);
}
Tween Tween::SliderValue(Ref<Slider> slider, float to, float seconds) {
  return Of<&Slider::Value, &Slider::SetValue>(slider, to, seconds);
}
Tween Tween::Volume(Ref<AudioSource> source, float to, float seconds) {
  return Of<&AudioSource::Volume, &AudioSource::SetVolume>(source, to, seconds);
}
Tween Tween::OrthographicSize(Ref<Camera> camera, float to, float seconds) {
  return Of<&Camera::OrthographicSize, &Camera::SetOrthographicSize>(camera, to, seconds);
}

// Has no property to read from, so `from` is set here, and `Show` passes the number to `step`
// instead of writing it.
Tween Tween::Value(float from, float to, float seconds, Delegate<float> step) {
  TweenRun& run = Tweens::New();
  run.from = ToNumbers(from);
  run.to = ToNumbers(to);
  run.duration = seconds > 0 ? seconds : 0;
  run.Extras().step = std::move(step);
  return Tween(run);
}

// --- Special movements -------------------------------------------------------------

Tween Tween::Arc(Ref<Node> node, Vec3 via, Vec3 to, float seconds) {
  const Tween tween = Position(node, to, seconds);
  tween.run_->Extras().via = ToNumbers(via);
  tween.run_->Extras().way = [](const TweenRun& run, float share) {
    const float rest = 1 - share;
    // A quadratic Bézier curve. Halfway, the weights are 0.25, 0.5 and 0.25: from 0 via 10 to 0
    // gives 5. At share 1 only `to` is left.
    return run.from * (rest * rest) + run.extras->via * (2 * share * rest) + run.to * (share * share);
  };
  return tween;
}

Tween Tween::Punch(Ref<Node> node, Vec3 amount, float seconds, std::string name) {
  if (!name.empty()) {
    ForEachTween([&](TweenRun& run) {
      if (!run.extras || run.extras->id != name || run.target.Id() != node.Id()) return;
      const Tween old(run);
      // Restores the resting scale, which the new punch will read as its start. This has to come
      // before `Stop`, because an ended run no longer moves.
      old.Rewind();
      old.Stop();
    });
  }
  // `Relative` makes `to - from` equal to `amount`. The linear ease keeps `share` equal to the
  // fraction of time, so that the swings are evenly spaced.
  const Tween tween = Scale(node, amount, seconds).Relative().Ease(tansy::Ease::Linear).Id(std::move(name));
  tween.run_->Extras().way = [](const TweenRun& run, float share) {
    // A punch consists of four swings. They grow smaller with `rest`, the fraction of the time that is left.
    // The factor 1.14 makes the first swing reach the full amount.
    const float rest = 1 - share;
    // At share 1/16 the sine is 1 and the factor 1.14 * 0.9375², about 1. At share 1 `rest` is 0,
    // so the scale ends at `from`.
    return run.from + (run.to - run.from) * (1.14f * rest * rest * std::sin(share * 8 * glm::pi<float>()));
  };
  return tween;
}

namespace {

/// Returns the points at which a shake changes its direction, relative to where the shaken object rests. The
/// first and the last point are 0.
std::vector<Vec3> Swings(const Shaking& shaking, float seconds) {
  // 10 swings per second for 0.5 seconds give 5 swings between 6 points. At least 2 are needed for
  // one point away from rest.
  const int count = std::max(2, static_cast<int>(std::lround(static_cast<float>(shaking.vibrato) * seconds)));
  std::vector<Vec3> swings{{0, 0, 0}};
  float angle = Random::Real(0, 360);
  for (int i = 1; i < count; ++i) {
    // Half a turn plus a random deviation: without randomness, the points alternate between two
    // opposite directions.
    angle += 180 + Random::Real(-shaking.randomness, shaking.randomness);
    const float aside = Random::Real(1 - shaking.randomness / 180, 1);
    // With a count of 5, the force falls through 0.8, 0.6, 0.4 and 0.2.
    const float force = shaking.fades ? 1 - static_cast<float>(i) / static_cast<float>(count) : 1;
    swings.push_back(
        shaking.strength * force *
        Vec3(std::cos(glm::radians(angle)), std::sin(glm::radians(angle)), i % 2 ? aside : -aside));
  }
  swings.push_back({0, 0, 0});
  return swings;
}

Vec4 Tremble(const TweenRun& run, float share) {
  const std::vector<Vec3>& swings = run.extras->swings;
  const float place = share * static_cast<float>(swings.size() - 1);
  // With 6 points, share 0.5 gives place 2.5, halfway between points 2 and 3. At share 1 the place
  // is 5; the limit keeps `last` at 4, so that `last + 1` still exists.
  const size_t last = std::min(static_cast<size_t>(place), swings.size() - 2);
  return run.from + Vec4(glm::mix(swings[last], swings[last + 1], place - static_cast<float>(last)), 0);
}

}  // namespace

// `still` moves by 0, so with `Relative` its end equals its start, and incremental loops add no
// drift. `seconds` has to match its duration, or the number of swings per second is wrong.
Tween Tween::Shake(const Tween& still, float seconds, const Shaking& shaking) {
  TweenExtras& extras = still.run_->Extras();
  extras.swings = Swings(shaking, seconds);
  extras.way = Tremble;
  return still.Relative().Ease(tansy::Ease::Linear);
}
Tween Tween::ShakePosition(Ref<Node> node, float seconds, const Shaking& shaking) {
  return Shake(LocalPosition(node, {0, 0, 0}, seconds), seconds, shaking);
}
Tween Tween::ShakeRotation(Ref<Node> node, float seconds, const Shaking& shaking) {
  return Shake(LocalRotation(node, {0, 0, 0}, seconds), seconds, shaking);
}

}  // namespace tansy
