#include "engine/ui/controls/ScrollView.h"

#include <algorithm>
#include <cmath>

#include "base/Numbers.h"
#include "engine/core/Lifecycle.h"
#include "engine/core/Screen.h"
#include "engine/input/Pointer.h"
#include "engine/ui/layout/Layout.h"

namespace tansy {

COMPONENT(ScrollView)
MEMBERS_OF(ScrollView, content_, viewport_, more_, horizontal_, vertical_, inertia_)

namespace {

constexpr Axis Axes[] = {Axis::Horizontal, Axis::Vertical};

/// How quickly gliding content slows down. A higher value stops it sooner.
constexpr float Friction = 2.5f;
/// The speed at which gliding ends, in units per second.
constexpr float Standing = 10;
/// A distance that is too small to see, in units.
constexpr float Invisible = 0.05f;
/// How many units the content scrolls for a wheel movement of 1. A notch of the wheel reports about 0.1.
constexpr float WheelStep = 1200;

float Finite(float value) { return std::isfinite(value) ? value : 0; }
Vec2 Finite(Vec2 value) { return {Finite(value.x), Finite(value.y)}; }

/// Returns how far the content moves beyond its end if the finger pulls it `beyond` units. The farther the
/// finger pulls, the less the content follows. `view` is the length of the view.
float DampedPull(float beyond, float view) {
  return beyond / (1 + 2 * std::abs(beyond) / std::max(view, 1.0f));
}

}  // namespace

// --- Where the content is ------------------------------------------------------------

ScrollView::Range ScrollView::RangeOf(Axis axis) const {
  const int i = static_cast<int>(axis);
  const Rect& content = *content_;
  const Node& parent = *content.ParentPointer();
  const Rect& viewport = *Viewport();
  const Area area = content.LocalArea();
  const float scale = content.LocalScale()[i];

  Vec2 low{viewport.LocalArea().x, viewport.LocalArea().y};
  Vec2 high{viewport.LocalArea().Right(), viewport.LocalArea().Top()};
  if (&parent != &viewport) {
    const auto corners = viewport.WorldCorners();
    low = Vec2(parent.ToLocal(corners[0]));
    high = Vec2(parent.ToLocal(corners[2]));
  }
  Range range;
  range.view = Finite(high[i] - low[i]);
  range.at = Finite(content.LocalPosition()[i] + (axis == Axis::Horizontal ? area.x : area.y) * scale);
  const float hidden = Finite((axis == Axis::Horizontal ? area.width : area.height) * scale) - range.view;
  // If the content fits into the view, the content's pivot decides where it lies: a pivot at the top keeps
  // it at the top.
  range.high = Finite(low[i]) - (hidden > 0 ? 0 : hidden * content.Pivot()[i]);
  range.low = range.high - std::max(0.0f, hidden);
  return range;
}

ScrollView::Seen ScrollView::CurrentState() const {
  return {content_.Id(), Finite(content_->AnchoredPos()), Finite(content_->Size()),
          Finite(Viewport()->Size()), content_->SizeSettings()};
}

float ScrollView::Scrolled(Axis axis) const {
  if (!HasContent()) return 0;
  const Range range = RangeOf(axis);
  return axis == Axis::Horizontal ? range.high - range.at : range.at - range.low;
}

void ScrollView::SetScrolled(Axis axis, float units) {
  StopMoving();
  Shift(axis, units - Scrolled(axis));
}

float ScrollView::ViewSize(Axis axis) const { return HasContent() ? RangeOf(axis).view : 0; }

float ScrollView::NormalizedPosition(Axis axis) const {
  const Range range = HasContent() ? RangeOf(axis) : Range();
  const float hidden = range.high - range.low;
  const float share = hidden > Invisible ? ToShare(Scrolled(axis) / hidden) : 0;
  return axis == Axis::Horizontal ? share : 1 - share;
}

void ScrollView::SetNormalizedPosition(Vec2 position) {
  for (const Axis axis : Axes) SetNormalizedPosition(axis, position[static_cast<int>(axis)]);
}

void ScrollView::SetNormalizedPosition(Axis axis, float position) {
  if (!HasContent()) return;
  Layout::SettleFor(Object());
  const Range range = RangeOf(axis);
  const float share = axis == Axis::Horizontal ? ToShare(position) : 1 - ToShare(position);
  SetScrolled(axis, (range.high - range.low) * share);
}

bool ScrollView::IsGliding() const {
  constexpr float Noticeable = 250;
  return !dragged_ && isMoving_ && glm::length(speed_) > Noticeable;
}

// --- Moving it -------------------------------------------------------------------------

void ScrollView::MoveBy(Axis axis, float units) {
  if (units == 0 || !std::isfinite(units)) return;
  const int i = static_cast<int>(axis);
  Vec2 position = Finite(content_->AnchoredPos());
  // Round to 1/64 of a unit. Such numbers add up without rounding errors, so the content reaches its ends
  // exactly.
  const float before = std::exchange(position[i], std::round((position[i] + units) * 64) / 64);
  content_->SetAnchoredPos(position);
  dragDistance_[i] += position[i] - before;
}

float ScrollView::MoveByPixels(Axis axis, float units) {
  const int i = static_cast<int>(axis);
  const float pixels = Screen::PixelsPerUnit(), before = Finite(content_->AnchoredPos())[i];
  const float goal = before + Finite(units);
  Vec2 position = Finite(content_->AnchoredPos());
  position[i] = std::round(goal * pixels) / pixels;
  content_->SetAnchoredPos(position);
  dragDistance_[i] += position[i] - before;
  return goal - position[i];
}

void ScrollView::Shift(Axis axis, float units) {
  if (!HasContent()) return;
  const int i = static_cast<int>(axis);
  const float before = dragDistance_[i];
  MoveBy(axis, axis == Axis::Horizontal ? -units : units);
  const float moved = dragDistance_[i] - before;
  dragDistance_[i] = before;
  lastPosition_[i] += moved;
  contentAtDragStart_[i] += moved;
}

std::optional<Vec2> ScrollView::FingerOf(const PointerEvent& event) const {
  const Ref<Rect> parent = content_->ParentPointer()->Object().GetRect();
  return parent ? event.PointOn(*parent) : std::nullopt;
}

void ScrollView::OnDragBegin(PointerEvent& event) {
  if (!IsReady() || dragged_) return;
  // Start the drag at the finger's position before this event, so that this first movement also scrolls the
  // content. A quick swipe may have no other movement.
  PointerEvent before = event;
  before.position -= event.delta;
  const std::optional<Vec2> point = FingerOf(before);
  if (!point) return;
  dragStart_ = *point;
  dragged_ = isTouched_ = true;
  finger_ = event.finger;
  for (const Axis axis : Axes) contentAtDragStart_[static_cast<int>(axis)] = RangeOf(axis).at;
  StopMoving();
}

void ScrollView::OnDragMove(PointerEvent& event) {
  if (!IsReady()) return;
  // Another component may start to forward its drag events in the middle of a drag. OnDragBegin has not been
  // called then, so call it now.
  if (!dragged_) OnDragBegin(event);
  const std::optional<Vec2> point = FingerOf(event);
  if (event.finger != finger_ || !point) return;
  for (const Axis axis : Axes) {
    const int i = static_cast<int>(axis);
    Range range = RangeOf(axis);
    if (!Scrolls(axis) || range.high - range.low <= Invisible) continue;
    const float at = std::exchange(range.at, contentAtDragStart_[i] + (*point)[i] - dragStart_[i]);
    MoveByPixels(axis, range.at - range.Overshoot() + DampedPull(range.Overshoot(), range.view) - at);
  }
}

void ScrollView::OnDragEnd(PointerEvent& event) {
  if (event.finger == finger_) dragged_ = false;
}

void ScrollView::OnScroll(PointerEvent& event) {
  if (!IsReady()) return;
  isTouched_ = true;
  // Turning the wheel up scrolls towards the top, or towards the left.
  const Axis axis = vertical_ ? Axis::Vertical : Axis::Horizontal;
  speed_[static_cast<int>(axis)] += (vertical_ ? -1.0f : 1.0f) * event.scroll.y * WheelStep * Friction;
}

void ScrollView::OnEditorValidate() {
  if (more_ && content_ && more_->GetNode().IsChildOf(*content_)) more_ = nullptr;
}

void ScrollView::OnActivate() {
  isTouched_ = false;
  seen_ = {};
}

void ScrollView::OnDeactivate() {
  dragged_ = isMoving_ = wasMoving_ = false;
  StopMoving();
}

bool ScrollView::IsHeld() const {
  return std::any_of(Touches::All().begin(), Touches::All().end(), [this](const Touch& touch) {
    const Ref<Camera> camera = Camera::Interface();
    Vec2 point;
    return touch.phase < TouchPhase::Ended && camera &&
           Viewport()->ScreenToLocal(touch.position, *camera, point) &&
           Viewport()->LocalArea().Contains(point);
  });
}

void ScrollView::Glide(Axis axis, float seconds) {
  float& speed = speed_[static_cast<int>(axis)];
  const float beyond = RangeOf(axis).Overshoot();
  if (std::abs(beyond) > Invisible) {
    Spring spring{.frequency = 18, .value = beyond, .speed = speed};
    spring.Advance(0, seconds);
    if (!isTouched_ || spring.StopIfNear(0, 0.5f)) spring.value = spring.speed = 0;
    MoveBy(axis, spring.value - beyond);
    speed = spring.speed;
  } else if (speed != 0) {
    const float left = std::exp(-Friction * seconds);
    float& rest = roundingRest_[static_cast<int>(axis)];
    rest = MoveByPixels(axis, speed * (1 - left) / Friction + rest);
    speed = std::abs(speed * left) < Standing ? 0 : speed * left;
    if (speed == 0) rest = 0;
  }
}

void ScrollView::Advance(float seconds) {
  if (!IsReady()) return;
  if (const Vec2 at = content_->AnchoredPos(); Finite(at) != at) content_->SetAnchoredPos(Finite(at));
  const Vec2 moved = std::exchange(dragDistance_, {0, 0});
  if (dragged_ || moved != Vec2(0, 0)) {
    // Average the speed over about 1/20 of a second. The content glides on at this speed when the finger
    // lets go.
    if (!inertia_)
      speed_ = {0, 0};
    else if (seconds > 0)
      speed_ += (moved / seconds - speed_) * (1 - std::exp(-20 * seconds));
  } else {
    const Vec2 foreign = content_->AnchoredPos() - lastPosition_;
    if (speed_ != Vec2(0, 0) && (glm::dot(foreign, foreign) > Invisible * Invisible || IsHeld()))
      StopMoving();
    for (const Axis axis : Axes)
      if (Scrolls(axis)) Glide(axis, seconds);
    dragDistance_ = {0, 0};
  }
  lastPosition_ = Finite(content_->AnchoredPos());
  isMoving_ = speed_ != Vec2(0, 0);
  wasMoving_ |= IsMoving();
}

void ScrollView::MoveAll(float seconds) {
  // Advance calls no callbacks, so the list of views does not change during the loop.
  for (Component* view : TypeOf<ScrollView>().active) static_cast<ScrollView*>(view)->Advance(seconds);
}

void ScrollView::ShowMore() const {
  if (!more_) return;
  // `more_` is an object, such as an arrow, that shows that the content continues. Hide it if no more than
  // this many units are left to scroll.
  constexpr float Hardly = 20;
  const Range across = RangeOf(Axis::Horizontal), along = RangeOf(Axis::Vertical);
  more_->SetActive(vertical_ ? along.high - along.at > Hardly : across.at - across.low > Hardly);
}

bool ScrollView::RaiseChanges() {
  std::vector<Ref<ScrollView>> due;
  for (Component* component : TypeOf<ScrollView>().active) {
    ScrollView& view = static_cast<ScrollView&>(*component);
    if (view.IsReady() && ((view.wasMoving_ && !view.IsMoving()) || view.CurrentState() != view.seen_))
      due.push_back(&view);
  }
  std::sort(due.begin(), due.end(), [](const Ref<ScrollView>& a, const Ref<ScrollView>& b) {
    return Lifecycle::OrderOf(*a) < Lifecycle::OrderOf(*b);
  });
  for (const Ref<ScrollView>& view : due) {
    if (!view || !view->IsReady()) continue;
    const Seen now = view->CurrentState();
    view->ShowMore();
    if (std::exchange(view->seen_, now) != now)
      Lifecycle::CallGuarded(*view, "Changed", [&view] { view->Changed.Raise(view->NormalizedPosition()); });
    if (view && view->wasMoving_ && !view->IsMoving()) {
      view->wasMoving_ = false;
      Lifecycle::CallGuarded(*view, "Stopped", [&view] { view->Stopped.Raise(); });
    }
  }
  return !due.empty();
}

}  // namespace tansy
