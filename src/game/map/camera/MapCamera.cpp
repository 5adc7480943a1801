#include "game/map/camera/MapCamera.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/core/Clock.h"
#include "engine/core/SceneObject.h"
#include "engine/core/Screen.h"
#include "engine/input/PointerEvents.h"
#include "engine/ui/Canvas.h"
#include "game/lessons/UI_TutorManager.h"
#include "game/map/scene/MapManager.h"
#include "game/shell/panels/UISystem.h"
#include "sdk/foundation/core/EventManager.h"

namespace tansy {

using Osprey::EventManager::EventManager;

COMPONENT(MapCamera)

namespace {

constexpr float FarPlane = 500;
/// One step of the mouse wheel zooms in as much as two fingers that move 160 pixels apart. Negative, because
/// zooming in makes the orthographic size smaller.
constexpr float PixelsPerWheel = -160;

float Towards0(float speed, float by) {
  return speed > 0 ? std::max(speed - std::abs(by), 0.0f) : std::min(speed + std::abs(by), 0.0f);
}

}  // namespace

void MapCamera::OnCreate() {
  mapCamera = Object().GetInChildren<Camera>(Search::All);
  mapCamera->SetFarPlane(FarPlane);
  mapCamera->SetOrthographicSize(cameraDefaultOrthographicSize);
  _lastCameraOrthographicSize = cameraDefaultOrthographicSize;
}

float MapCamera::SceneRate() {
  return static_cast<float>(Screen::Width()) / static_cast<float>(Screen::Height());
}

void MapCamera::SetOperable(bool operable) {
  if (operable == _operable) return;
  _operable = operable;
  _dragAction = _scaleAction = false;
  StopSpeed();
  Step();
}

float MapCamera::CurrOrthographicSizePercent() {
  return ToShare((Size() - viewSize.cameraMinSize()) / viewSize.cameraMaxSize());
}

Vec3 MapCamera::WorldToCameraPoint(Vec3 world) const {
  const Vec3 local = mapCamera->GetNode().ToLocal(world);
  return {local.x, local.y, viewSize.cameraZ};
}

// --- The frame ------------------------------------------------------------------------

void MapCamera::Step() {
  const std::vector<Touch>& touches = Touches::All();
  for (const Touch& one : touches)
    if (one.phase == TouchPhase::Began) movedFingers_.erase(one.id);
  if (UISystem::Instance().CloseMapCameraUpdate()) return;
  FixCamera();
  const Vec3 before = Place();
  float dt = Clock::Dt();
  bool hasArrived = false;
  if (IsFlying()) {
    if (dt > 0) StepViewInfo(dt);
    FixCamera();
    MeasureSpeed(before, dt);
    hasArrived = !IsFlying();
    if (hasArrived) StopSpeed();
  } else if (_followTarget) {
    hasArrived = UpdateFollowSpeed(before, dt);
  } else {
    // If the followed target has been destroyed, the callback must still be called.
    if (const auto finished = std::exchange(_followFinished, nullptr)) finished();
    CheckOperation(dt);
    // A quick swipe can move the map in the frame in which it ends. The map then glides on from there.
    if (IsOperating() || Place() != before)
      MeasureSpeed(before, dt);
    else
      RunDown(dt);
  }
  if (!hasArrived) {
    SetPlace(before + Vec3(_moveSpeed.x, _moveSpeed.y, 0) * dt);
    FixCamera();
  }
  if (std::exchange(_lastCameraOrthographicSize, Size()) != Size())
    EventManager::ExecuteEvent(OrthographicUpdateEvent);
}

bool MapCamera::UpdateFollowSpeed(Vec3 before, float dt) {
  mapCamera->GetNode().SetPosition(_followTarget->Position());
  FixCamera();
  MeasureSpeed(before, dt);
  const float speed = glm::length(_moveSpeed);
  const bool jumps = _followSpeed <= 0;
  if (!jumps && speed > _followSpeed) {
    _moveSpeed *= _followSpeed / speed;
    return false;
  }
  const std::function<void()> finished = std::exchange(_followFinished, nullptr);
  if (jumps) ResetFollowInfo();
  if (finished) finished();
  return jumps;
}

void MapCamera::MeasureSpeed(Vec3 before, float dt) {
  _moveSpeed = dt > 0 ? (Place() - before) / dt : Vec3(0);
  _inchAccelerated = _moveSpeed / -inchAcceleratedTime;
}

void MapCamera::RunDown(float dt) {
  _moveSpeed.x = Towards0(_moveSpeed.x, _inchAccelerated.x * dt);
  _moveSpeed.y = Towards0(_moveSpeed.y, _inchAccelerated.y * dt);
  // 0.9 in each frame at 60 frames per second. At other rates, the map glides as far.
  _moveSpeed *= std::pow(0.9f, 60 * dt);
}

void MapCamera::FixCamera() {
  if (_operable)
    mapCamera->SetOrthographicSize(
        std::max(viewSize.cameraMinSize(), std::min(Size(), viewSize.cameraMaxSize())));
  FixPos();
}

void MapCamera::FixPos() {
  // If the map is smaller than the view, `high` is below `low`; the result is then `low`.
  const auto fix = [](float value, float low, float high) { return std::max(low, std::min(value, high)); };
  const float up = Size(), aside = up * SceneRate();
  const Vec3 place = Place();
  SetPlace({fix(place.x, viewSize.viewWidthMin + aside, viewSize.viewWidthMax - aside),
            fix(place.y, viewSize.viewHeightMin + up, viewSize.viewHeightMax - up), viewSize.cameraZ});
}

// --- Touches --------------------------------------------------------------------------

bool MapCamera::IsOnMap(const Touch& touch) {
  const Ref<SceneObject> hit = PointerEvents::HitAt(touch.position);
  const Ref<Canvas> canvas = hit ? hit->GetInParents<Canvas>() : Ref<Canvas>();
  return !canvas || canvas->IsInWorld();
}

void MapCamera::CheckOperation(float& dt) {
  if (!_operable || UI_TutorManager::IsTutoring()) {
    // End a drag that is in progress. Otherwise, `IsOperating` would return true until the tutorial ends, and
    // taps on objects of the map would be ignored.
    if (IsOperating()) StopSpeed();
    _dragAction = _scaleAction = false;
    return;
  }
  const std::vector<Touch>& touches = Touches::All();
  if (touches.size() != 1) dragDistance_ = {0, 0};
  if (touches.size() != 2) spread_ = 0;
  if (touches.size() == 1) {
    SetActions(Drag(touches[0], dt), false);
  } else if (touches.size() == 2) {
    const Vec2 apart = touches[0].position - touches[1].position;
    const float change = glm::length(apart) - glm::length(apart + touches[0].delta - touches[1].delta);
    SetActions(false, Scale(change));
    // While a thumb rests on the screen, another finger can tap.
    for (const Touch& one : touches)
      if (one.phase == TouchPhase::Ended && !movedFingers_.contains(one.id)) TapMap(one);
  } else {
    const float wheel = touches.empty() ? Touches::WheelMovement() : 0;
    if (wheel != 0) mapCamera->SetOrthographicSize(Size() + wheel * PixelsPerWheel * scaleMultiple);
    SetActions(false, wheel != 0);
  }
}

bool MapCamera::Drag(const Touch& touch, float& dt) {
  // If the finger doesn't move in this frame, a drag in progress continues.
  if (touch.phase == TouchPhase::Stationary) return _dragAction;
  if (touch.phase == TouchPhase::Moved) {
    if (touch.seconds > 0) dt = touch.seconds;
    dragDistance_ += touch.delta;
    NoteMovement(glm::length(dragDistance_));
    if (!_dragAction && glm::length(dragDistance_) <= operationAgility) return false;
    MoveBy(touch.delta);
    return true;
  }
  if (IsSwipe(touch)) {
    if (touch.seconds > 0) dt = touch.seconds;
    MoveBy(touch.delta);
  }
  if (touch.phase == TouchPhase::Ended) TapMap(touch);
  dragDistance_ = {0, 0};
  return false;
}

void MapCamera::TapMap(const Touch& touch) {
  const Ref<MapManager> map = MapManager::Current();
  if (!map || !IsOnMap(touch)) return;
  // The end of a drag counts as a tap, too, unless the finger was still moving. A finger that only taps may
  // roll as it lets go.
  const bool hasDragged = movedFingers_.contains(touch.id) || IsSwipe(touch);
  if (!hasDragged || glm::length(touch.delta) < operationAgility) map->ShootingMap(touch.position);
}

bool MapCamera::IsSwipe(const Touch& touch) const {
  // If a finger or pen has rested longer, it has tapped, and only jumped a little as it let go.
  constexpr double LongestSwipe = 0.12;
  return touch.phase == TouchPhase::Ended && !_dragAction && _operable && !UI_TutorManager::IsTutoring() &&
         Clock::UnscaledTime() - touch.startTime < LongestSwipe &&
         glm::length(dragDistance_ + touch.delta) / Screen::PixelsPerUnit() >= PointerEvents::DragThreshold;
}

bool MapCamera::WasMoved() const {
  const std::vector<Touch>& touches = Touches::All();
  return std::ranges::any_of(touches, [this, &touches](const Touch& one) {
    // Of several fingers, the one that lets go taps. The others may rest on the screen all the time.
    const bool counts = touches.size() == 1 || one.phase == TouchPhase::Ended;
    return (counts && movedFingers_.contains(one.id)) || IsSwipe(one);
  });
}

bool MapCamera::Scale(float change) {
  spread_ += change;
  NoteMovement(std::abs(spread_));
  if (!_scaleAction && std::abs(spread_) <= operationAgility) return false;
  mapCamera->SetOrthographicSize(Size() + change * scaleMultiple);
  return true;
}

void MapCamera::NoteMovement(float pixels) {
  if (pixels / Screen::PixelsPerUnit() < PointerEvents::DragThreshold) return;
  for (const Touch& one : Touches::All()) movedFingers_.insert(one.id);
}

void MapCamera::MoveBy(Vec2 pixels) {
  const Vec2 moved = pixels / static_cast<float>(Screen::Height()) * Size() * 2.0f;
  SetPlace(Place() - Vec3(moved, 0));
}

void MapCamera::SetActions(bool drag, bool scale) {
  if (std::exchange(_dragAction, drag) != drag)
    EventManager::ExecuteEvent(drag ? DragStartEvent : DragEndEvent);
  if (std::exchange(_scaleAction, scale) != scale)
    EventManager::ExecuteEvent(scale ? ScaleStartEvent : ScaleEndEvent);
}

}  // namespace tansy
