/*
 * Implements the actions that change a target gradually. `StartAction` calls `Begin`, which reads
 * the start values from the target and returns a function that turns a progress value into a new
 * position, rotation, colour and so on. `IntervalState` keeps that function and calls it at each
 * update, and calls the function from `End` when it is stopped. Most functions compute their
 * result from the start values and the progress alone; the relative moves and the actions with
 * their own clock also carry data from one update to the next.
 */
#include "toolkit/actions/IntervalActions.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Clock.h"
#include "engine/ui/Renderer.h"
#include "toolkit/actions/CustomActionExtension.h"
#include "toolkit/actions/PymMath.h"
#include "toolkit/utils/CustomExtension.h"

namespace tansy::Tamsinkit::Actions {

namespace {

// Keeps all data of one run inside `change_` and `end_`, not in the action, so one action can run
// on several targets or be started repeatedly.
class IntervalState : public PymFiniteTimeActionState {
 public:
  using Change = std::function<void(SceneObject& target, float time)>;
  IntervalState(std::shared_ptr<CustomAction> action, Ref<SceneObject> target, Change change,
                std::function<void()> end)
      : PymFiniteTimeActionState(std::move(action), target),
        change_(std::move(change)),
        end_(std::move(end)) {}

  void Update(float time) override {
    // The target can disappear between two updates, so it is checked each time. `change_` is empty
    // if `Begin` found nothing to change.
    if (Target && change_) change_(*Target, time);
  }
  void Stop() override {
    // Removing a state from the manager does not call `Stop`, so an action that is removed midway
    // does not run `end_`.
    if (end_ && Target) end_();
    PymFiniteTimeActionState::Stop();
  }

 private:
  Change change_;
  std::function<void()> end_;
};

/// Returns a function that moves the target along a path. `way` returns the offset from the start position
/// for a progress from 0 to 1. If other code also moves the target, both movements are added, so that several
/// moves can run at the same time.
std::function<void(SceneObject&, float)> AddingMove(SceneObject& target, std::function<Vec3(float)> way) {
  return [start = target.GetNode().LocalPosition(), written = target.GetNode().LocalPosition(),
          way = std::move(way)](SceneObject& object, float time) mutable {
    Node& node = object.GetNode();
    // Must run before `written` is overwritten: the difference is what other code has moved since
    // the last update. Example: the start is 0 and 5 was written, but the target is now at 7. The
    // start becomes 2, and an offset of 6 leads to 8.
    start += node.LocalPosition() - written;
    written = start + way(time);
    node.SetLocalPosition(written);
  };
}

/// Returns the point at an angle on a circle around the origin. With a negative radius, it is the point on
/// the opposite side.
Vec2 OnCircle(float radius, float degrees) {
  const float angle = static_cast<float>(PymMathHelper::ToRadians(degrees));
  return {radius * std::cos(angle), radius * std::sin(angle)};
}

Quaternion AroundZ(float radians) { return glm::angleAxis(radians, Vec3(0, 0, 1)); }

/// Returns the rotation `from`, turned toward `to` by at most `most` degrees.
Quaternion TurnToward(Quaternion from, Quaternion to, float most) {
  // The dot product of two unit quaternions is the cosine of half the angle between them, hence
  // the factor 2 below. A quaternion and its negative are the same rotation, hence the absolute
  // value. The minimum keeps a rounding error above 1 from making `acos` return NaN.
  const float dot = glm::dot(from, to);
  const float angle =
      static_cast<float>(PymMathHelper::ToDegrees(2 * std::acos(std::min(std::abs(dot), 1.0f))));
  // Nearly equal rotations, less than about 0.2 degrees apart, return `to` directly, which also
  // avoids dividing by an angle of 0. Otherwise, 90 degrees with a limit of 0.3 gives a slerp
  // fraction of 0.0033.
  return std::abs(dot) > 0.999999f || angle == 0 ? to : glm::slerp(from, to, std::min(1.0f, most / angle));
}

}  // namespace

std::shared_ptr<CustomActionState> PymIntervalAction::StartAction(Ref<SceneObject> target) {
  // `Begin` and `End` take a reference, so a null target gets a state without functions.
  if (!target) return std::make_shared<IntervalState>(shared_from_this(), target, nullptr, nullptr);
  // Both are called before the first update, so `End` can still record the original values that it
  // has to restore.
  return std::make_shared<IntervalState>(shared_from_this(), target, Begin(*target), End(*target));
}

// --- Position --------------------------------------------------------------------

PymIntervalAction::Change PymMoveBy::Begin(SceneObject& target) const {
  return AddingMove(target, [delta = PositionDelta](float time) { return delta * time; });
}

PymIntervalAction::Change PymMoveTo::Begin(SceneObject& target) const {
  // Writes absolute positions, unlike `PymMoveBy`, so it overrides other movements of the target.
  // Start and result use the same space, world or local. From 2 to 10, a progress of 0.25 gives 4.
  const Vec3 start = _isWorld ? target.GetNode().Position() : target.GetNode().LocalPosition();
  return [start, delta = EndPosition - start, isWorld = _isWorld](SceneObject& object, float time) {
    const Vec3 place = start + delta * time;
    if (isWorld)
      object.GetNode().SetPosition(place);
    else
      object.GetNode().SetLocalPosition(place);
  };
}

PymIntervalAction::Change PymJumpBy::Jump(SceneObject& target, Vec3 delta) const {
  return AddingMove(target, [delta, height = Height, jumps = static_cast<float>(Jumps)](float time) {
    // The fraction of the current jump that has passed. The parabola below is 0 at both ends of a
    // jump and reaches `height` in the middle: with 2 jumps, a progress of 0.25 gives a share of
    // 0.5 and thus the full height.
    const float share = std::fmod(jumps * time, 1.0f);
    return delta * time + Vec3(0, 4 * height * share * (1 - share), 0);
  });
}

// The curve starts at 0 on each axis, so the points in `config` must be offsets from the start
// position.
PymIntervalAction::Change TamsinBezierBy::Fly(SceneObject& target, TamsinBezierConfig config) {
  return AddingMove(target, [config](float time) {
    Vec3 place;
    for (int axis = 0; axis < 3; ++axis)
      place[axis] = PymSplineMath::CubicBezier(0, config.ControlPoint1[axis], config.ControlPoint2[axis],
                                               config.EndPosition[axis], time);
    return place;
  });
}

FiniteAction TamsinBezierBy::Reverse() const {
  const auto& [first, second, end] = BezierConfig;
  // Walks the same curve from its end: the control points swap places, and all points become
  // relative to the old end. On one axis, the points 1, 4 and end 6 become -2, -5 and -6.
  return Make<TamsinBezierBy>(Duration(), TamsinBezierConfig{second - end, first - end, -end});
}

PymIntervalAction::Change TamsinBezierTo::Begin(SceneObject& target) const {
  const Vec3 start = target.GetNode().LocalPosition();
  const auto& [first, second, end] = BezierConfig;
  // The configured points are local positions; subtracting the start turns them into the offsets
  // that `Fly` needs.
  return Fly(target, {first - start, second - start, end - start});
}

// --- Rotation --------------------------------------------------------------------

PymRotateTo::PymRotateTo(float duration, Vec3 degrees) : PymRotateTo(duration, Node::FromEuler(degrees)) {}

PymIntervalAction::Change PymRotateTo::Begin(SceneObject& target) const {
  return [from = target.GetNode().LocalRotation(), to = TargetQuaternion](SceneObject& object, float time) {
    // Both signs describe the same rotation; choosing the one closer to `from` makes the target
    // turn the short way. The blend below is shorter than a unit quaternion, so it must be
    // normalized.
    const Quaternion near = glm::dot(from, to) < 0 ? -to : to;
    object.GetNode().SetLocalRotation(glm::normalize(from * (1 - time) + near * time));
  };
}

PymIntervalAction::Change PymRotateBy::Begin(SceneObject& target) const {
  return [from = target.GetNode().LocalRotation(), delta = Vec3(AngleX, AngleY, AngleZ)](SceneObject& object,
                                                                                         float time) {
    // Scales the angles rather than blending two rotations, so turns beyond 180 degrees are kept:
    // 720 degrees at a progress of 0.25 gives 180. Multiplying on the right turns the target
    // around its own axes.
    object.GetNode().SetLocalRotation(from * Node::FromEuler(delta * time));
  };
}

PymIntervalAction::Change PymRotateToTest::Begin(SceneObject& target) const {
  // Ignores the progress it receives and adds up the frame time itself, so an easing wrapper does
  // not change its timing. It relies on being updated once per frame.
  return [from = target.GetNode().LocalEuler(), to = TargetAngle, length = Duration(), clock = 0.0f](
             SceneObject& object, float) mutable {
    object.GetNode().SetLocalEuler(from + (to - from) * std::clamp(clock / length, 0.0f, 1.0f));
    clock += Clock::Dt();
  };
}

PymIntervalAction::Change PymRotateRoundTo::Begin(SceneObject&) const {
  return [center = Center, radius = Radius, from = StartAngle, span = AngleDuration, length = Duration(),
          clock = 0.0f](SceneObject& object, float) mutable {
    // The angle grows from `from` by `span` over the duration: from 90 with a span of 180, half
    // the time gives 180 degrees. The target's own start position is not used, so it is placed on
    // the circle at the first update.
    const Vec2 arm = OnCircle(radius, clock / length * span + from);
    object.GetNode().SetLocalPosition({center.x + arm.x, center.y + arm.y, 0});
    object.GetNode().SetLocalRotation(AroundZ(std::atan2(arm.y, arm.x)));
    clock += Clock::Dt();
  };
}

PymIntervalAction::Change PymRotateMoveRoundTo::Begin(SceneObject&) const {
  constexpr float InwardsShare = 0.85f, OutwardsFactor = 1.5f, MostDegrees = 0.3f;
  return [center = Center, distance = RadiusOri - Radius, radius = RadiusOri, from = StartAngle,
          span = AngleDuration, length = Duration(), clock = 0.0f](SceneObject& object, float) mutable {
    const float share = clock / length;
    const float step = distance * Clock::Dt() / length;
    // Shrinks the radius by the whole distance during the first 85% of the time, then lets it grow
    // again at 1.5 times the average rate. With `RadiusOri` 10 and `Radius` 2, it falls to about 2
    // and ends near 3.8.
    radius += share < InwardsShare ? step / -InwardsShare : step * OutwardsFactor;
    const Vec2 arm = OnCircle(radius, share * span + from);
    object.GetNode().SetLocalPosition({center.x + arm.x, center.y + arm.y, 0});
    const Quaternion aim = AroundZ(std::atan2(arm.y, arm.x));
    object.GetNode().SetRotation(TurnToward(object.GetNode().LocalRotation(), aim, MostDegrees));
    clock += Clock::Dt();
  };
}

// --- Scale -----------------------------------------------------------------------

PymIntervalAction::Change PymScaleTo::Begin(SceneObject& target) const {
  const Vec3 start = target.GetNode().LocalScale();
  // `EndFor` receives the scale measured at the start, so the end scale can depend on it.
  return [start, delta = EndFor(start) - start](SceneObject& object, float time) {
    object.GetNode().SetLocalScale(start + delta * time);
  };
}

PymIntervalAction::Change PymScaleParticleTo::Begin(SceneObject& target) const {
  // Both scales are factors of the particle size read at the start. With a size of 4 and factors
  // from 0.5 to 2, half the progress gives 1.25 * 4 = 5.
  return [origin = CustomActionExtension::GetParticleStartSize(target), start = StartScale,
          delta = EndScale - StartScale](SceneObject& object, float time) {
    CustomActionExtension::SetParticleSize(object, (start + delta * time) * origin);
  };
}

// --- Opacity and colour ------------------------------------------------------------

PymIntervalAction::Change PymFadeIn::Begin(SceneObject&) const {
  // The progress is itself the opacity. The current opacity is not read, so a visible target first
  // drops to the opacity of the first progress value.
  return [](SceneObject& object, float time) {
    CustomActionExtension::setOpacity(Ref<SceneObject>(object), time);
  };
}
FiniteAction PymFadeIn::Reverse() const { return Make<PymFadeOut>(Duration()); }

PymIntervalAction::Change PymFadeOut::Begin(SceneObject&) const {
  return [](SceneObject& object, float time) {
    CustomActionExtension::setOpacity(Ref<SceneObject>(object), 1 - time);
  };
}

PymIntervalAction::Change PymFadeTo::Begin(SceneObject& target) const {
  return [from = CustomActionExtension::getOpacity(Ref<SceneObject>(target)), to = ToOpacity](
             SceneObject& object, float time) {
    CustomActionExtension::setOpacity(Ref<SceneObject>(object), from + (to - from) * time);
  };
}

PymIntervalAction::Change PymFontFadeTo::Begin(SceneObject& target) const {
  const auto blend = [to = ToOpacity](float from, float time) { return from + (to - from) * time; };
  // `Text` takes precedence if the target has both components. The component is checked again at
  // each update because it can disappear while the target remains.
  if (const Ref<Text> text = target.Get<Text>())
    return [text, from = text->Alpha(), blend](SceneObject&, float time) {
      if (text) text->SetAlpha(blend(from, time));
    };
  if (const Ref<WorldText> text = target.Get<WorldText>())
    return [text, from = text->Alpha(), blend](SceneObject&, float time) {
      if (text) text->SetAlpha(blend(from, time));
    };
  return nullptr;
}

PymIntervalAction::Change PymSkeletalFadeIn::Begin(SceneObject&) const {
  return [](SceneObject& object, float time) { CustomExtension::SetAlpha(object, time); };
}
FiniteAction PymSkeletalFadeIn::Reverse() const { return Make<PymSkeletalFadeOut>(Duration()); }

PymIntervalAction::Change PymSkeletalFadeOut::Begin(SceneObject&) const {
  return [](SceneObject& object, float time) { CustomExtension::SetAlpha(object, 1 - time); };
}

namespace {

std::function<void(SceneObject&, float)> Tint(SceneObject& target,
                                              std::function<Color(Color from)> deltaFor) {
  // `deltaFor` is called once, here, and is not kept. The callers' functions may therefore capture
  // `this` without having to outlive the start.
  const Color from = CustomActionExtension::getColor(target);
  return [from, delta = deltaFor(from)](SceneObject& object, float time) {
    // Only red, green and blue are blended; alpha is written as 1 whatever it was before.
    CustomActionExtension::setColor(
        object, {from.r + delta.r * time, from.g + delta.g * time, from.b + delta.b * time, 1});
  };
}

}  // namespace

PymIntervalAction::Change PymTintBy::Begin(SceneObject& target) const {
  return Tint(target, [this](Color) { return Color(DeltaR, DeltaG, DeltaB); });
}
PymIntervalAction::Change PymTintTo::Begin(SceneObject& target) const {
  // The difference from the current colour makes the tint end at `ColorTo`: red from 0.2 to 1 is
  // 0.6 halfway.
  return Tint(target, [this](Color from) {
    return Color(ColorTo.r - from.r, ColorTo.g - from.g, ColorTo.b - from.b);
  });
}

// --- Interface and camera ------------------------------------------------------------

PymIntervalAction::Change PymUIAnchorPositionChangeTo::Begin(SceneObject& target) const {
  const Ref<Rect> rect = target.GetRect();
  // Without a rectangle there is nothing to change, and the empty function makes the updates do
  // nothing.
  if (!rect) return nullptr;
  return [rect, start = rect->AnchoredPos(), delta = EndPosition - rect->AnchoredPos()](
             SceneObject&, float time) { rect->SetAnchoredPos(start + delta * time); };
}

PymIntervalAction::Change PymUISizeChangeTo::Begin(SceneObject& target) const {
  const Ref<Rect> rect = target.GetRect();
  if (!rect) return nullptr;
  return [rect, start = rect->SizeDelta(), delta = Endsize - rect->SizeDelta()](SceneObject&, float time) {
    rect->SetSizeDelta(start + delta * time);
  };
}

PymIntervalAction::Change TamsinCameraSizeChangeTo::Begin(SceneObject&) const {
  if (!_camera) return nullptr;
  return [camera = _camera, start = _camera->OrthographicSize(),
          delta = Endsize - _camera->OrthographicSize()](SceneObject&, float time) {
    // The camera is independent of the target, so it needs its own check. The target must exist
    // too, because `IntervalState` skips the call without it.
    if (camera) camera->SetOrthographicSize(start + delta * time);
  };
}

PymIntervalAction::Change CCBlink::Begin(SceneObject&) const {
  // One blink takes one slice: hidden in the first half, visible in the second. With 2 blinks the
  // slice is 0.5, so 0.1 is hidden, 0.3 visible and 0.6 hidden again. The minimum of 1 avoids a
  // division by 0.
  return [slice = 1 / static_cast<float>(std::max(Times, 1u))](SceneObject& object, float time) {
    // At a progress of 1 the visibility is left alone, as the function from `End` sets the final
    // one.
    if (time < 1) CustomActionExtension::setVisible(object, std::fmod(time, slice) > slice / 2);
  };
}
std::function<void()> CCBlink::End(SceneObject& target) const {
  // Records the visibility before the first blink, so a target that was hidden at the start is
  // hidden again after `Stop`.
  return [object = Ref<SceneObject>(target), wasVisible = CustomActionExtension::getVisible(target)] {
    CustomActionExtension::setVisible(object, wasVisible);
  };
}

}  // namespace tansy::Tamsinkit::Actions
