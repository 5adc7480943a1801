/*
 * Turns touches or the mouse into calls of four handlers: for the beginning, movement and end of a
 * touch, and for a long press. `DoTouchLogic` picks a finger that goes down on this object, and
 * `ProcessTouch` follows it until it is lifted or leaves the object. `DoMouseLogic` does similar
 * work for the mouse, but without testing what is under it. Both store the position in
 * `_lastTouchPos` before they report it, because `CallHandler` passes on that field.
 */
#include "toolkit/components/TouchSimulator.h"

#include <algorithm>

#include "engine/core/Camera.h"
#include "engine/input/PointerEvents.h"

namespace tansy {

COMPONENT(TouchSimulator)
MEMBERS_OF(TouchSimulator, _longPressMeasure)

namespace {

/// If the mouse moves by at most this number of pixels in a frame, it counts as resting.
constexpr float MouseStray = 5;
/// The seconds that each frame with a resting mouse adds to a long press, however long the frame took.
constexpr float MouseFrame = 0.016f;

}  // namespace

void TouchSimulator::RegisterEventHandler(Handler onTouchBegan, Handler onTouchMoved, Handler onTouchEnded,
                                          Handler onLongPressed) {
  _onTouchBegan = std::move(onTouchBegan);
  _onTouchMoved = std::move(onTouchMoved);
  _onTouchEnded = std::move(onTouchEnded);
  _onLongPressed = std::move(onLongPressed);
}

void TouchSimulator::CallHandler(const Handler& handler) const {
  // Calls a copy of the handler, because the handler may replace all handlers, including itself.
  const Handler called = handler;
  called(_lastTouchPos);
}

void TouchSimulator::SetTouchObjPos(Vec2 screenPos) {
  // Without a main camera, the last position is kept.
  if (const Ref<Camera> camera = Camera::Main())
    _lastTouchPos = Vec2(GetNode().ToLocal(camera->ScreenToWorld(screenPos)));
}

bool TouchSimulator::ColliderTouched(Vec2 screenPos) const {
  const Ref<Camera> camera = Camera::Main();
  if (!camera) return false;
  const std::vector<WorldHit> hits = PointerEvents::WorldHitsAt(*camera, screenPos);
  // Only the first hit counts, so an object that comes earlier in the list hides this one.
  return !hits.empty() && hits.front().object == &Object();
}

void TouchSimulator::CancelTouch() {
  _lastTouchIndex = NoFinger;
  _longPressTime = 0;
  CallHandler(_onTouchEnded);
}

void TouchSimulator::DoTouchLogic(const std::vector<Touch>& touches) {
  for (const Touch& touch : touches) {
    if (touch.phase != TouchPhase::Began || !ColliderTouched(touch.position)) continue;
    // A new finger takes over from the followed one. The old touch is ended first, while
    // `_lastTouchPos` still holds its position.
    if (_lastTouchIndex != NoFinger) CallHandler(_onTouchEnded);
    _lastTouchIndex = touch.id;
    _longPressTime = 0;
    SetTouchObjPos(touch.position);
    CallHandler(_onTouchBegan);
    return;
  }
  const auto followed = std::find_if(touches.begin(), touches.end(),
                                     [this](const Touch& touch) { return touch.id == _lastTouchIndex; });
  if (followed != touches.end()) ProcessTouch(*followed);
}

void TouchSimulator::ProcessTouch(const Touch& touch) {
  if (!ColliderTouched(touch.position)) {
    // The position isn't updated before this, so the handler gets the last one on the object.
    CancelTouch();
    return;
  }
  SetTouchObjPos(touch.position);
  switch (touch.phase) {
    case TouchPhase::Began:
      break;
    case TouchPhase::Moved:
      _longPressTime = 0;
      CallHandler(_onTouchMoved);
      break;
    case TouchPhase::Stationary:
      CountPressTime(touch.seconds);
      break;
    case TouchPhase::Ended:
    case TouchPhase::Cancelled:
      CancelTouch();
      break;
  }
}

void TouchSimulator::CountPressTime(float seconds) {
  // The time stays at the limit until it is reset, so a press is reported as long only once.
  if (_longPressTime >= _longPressMeasure) return;
  _longPressTime += seconds;
  if (_longPressTime >= _longPressMeasure) CallHandler(_onLongPressed);
}

void TouchSimulator::DoMouseLogic() {
  const Vec2 mouse = Pointer::Position();
  if (Pointer::WentDown()) {
    mouseDown = true;
    SetTouchObjPos(mouse);
    // This makes the distance below 0, so the frame of the press already counts as resting.
    preMousePosition = mouse;
    _longPressTime = 0;
    CallHandler(_onTouchBegan);
  }
  if (mouseDown) {
    SetTouchObjPos(mouse);
    if (glm::distance(preMousePosition, mouse) > MouseStray) {
      _longPressTime = 0;
      CallHandler(_onTouchMoved);
    } else {
      // With a `_longPressMeasure` of 1, the 63rd resting frame reports the long press, as 63
      // times 0.016 is 1.008.
      CountPressTime(MouseFrame);
    }
    preMousePosition = mouse;
  }
  if (Pointer::WentUp()) {
    mouseDown = false;
    CancelTouch();
  }
}

}  // namespace tansy
