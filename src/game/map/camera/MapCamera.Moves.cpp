// Movements of the map's camera from code.

#include "game/map/camera/MapCamera.h"

#include <cmath>

#include "engine/core/Node.h"
#include "engine/core/SceneObject.h"
#include "engine/tween/Ease.h"
#include "game/map/camera/MapCameraViewPoint.h"

namespace tansy {

COMPONENT(MapCameraViewPoint)
MEMBERS_OF(MapCameraViewPoint, _targetView, cameraOrthographicSize)

void MapCamera::SetOrthographicSize(float size) {
  mapCamera->SetOrthographicSize(size);
  FixCamera();
}

void MapCamera::SetOrthographicSizeByMoveToAction(float size, float time, Pace pace) {
  // A negative time asks for a default that grows with the change of size. With a factor of 0.1,
  // going from 5 to 8 takes 0.3 seconds.
  if (time < 0) time = std::abs(Size() - size) * cameraOrthographicActionDefaultSpeed;
  MoveToLocalPosition(Place(), Place(), Size(), size, time, pace);
}

void MapCamera::MoveToLocalPosition(Vec3 start, Vec3 end, float startSize, float endSize, float time,
                                    Pace pace) {
  // Drops the movements that are still queued, so the new one replaces them.
  FinishViewInfo();
  SetPlace(end);
  if (startSize > 0) mapCamera->SetOrthographicSize(startSize);
  FixCamera();
  if (time <= 0) return;
  // The camera was put at the end only to read the place back after FixCamera. The movement then
  // aims at that place, not at the requested one. The same is done for the start.
  end = Place();
  SetPlace(start);
  FixCamera();
  start = Place();

  const float middleSize = endSize > 0 ? (Size() + endSize) / 2 : -1;
  const float way = glm::length(end - start);
  const float halfView = Size() * std::sqrt(SceneRate() * SceneRate() + 1);
  if (pace == Pace::Steady) {
    _viewInfo.emplace_back(end, endSize, time);
  } else if (way > 2 * halfView) {
    // For size 3 and a scene rate of 4/3, halfView is 3 * 5/3 = 5. On a way of 40, the camera
    // glides 5 units, skips 30 in a leg without duration, and glides the last 5. This way it
    // doesn't race across the map.
    const Vec3 aside = (end - start) * (halfView / way);
    _viewInfo.emplace_back(start + aside, middleSize, time / 2, Easing::SineIn);
    _viewInfo.emplace_back(end - aside, -1, 0);
    _viewInfo.emplace_back(end, endSize, time / 2, Easing::SineOut);
  } else {
    _viewInfo.emplace_back(end, endSize, time, Easing::SineInOut);
  }
  _viewInfo.front().Tigger(*mapCamera);
}

void MapCamera::ViewPosition(Vec3 world, float time, Pace pace) {
  const Ref<Node> parent = mapCamera->GetNode().Parent();
  // Places are relative to the camera's parent, so a world position is converted first.
  MoveToLocalPosition(parent ? parent->ToLocal(world) : world, time, pace);
}

void MapCamera::ViewTarget(Ref<Node> target, float time, Pace pace) {
  ViewPosition(target->Position(), time, pace);
}

void MapCamera::ViewViewPoint(const MapCameraViewPoint& point) {
  // The start size of -1 keeps the current size.
  MoveToLocalPosition(Place(), point.TargetView(), -1, point.cameraOrthographicSize, 0.5f);
}

void MapCamera::FinishViewInfo() {
  _viewInfo.clear();
  StopSpeed();
}

void MapCamera::StepViewInfo(float dt) {
  for (float left = dt; !_viewInfo.empty() && left > 0;) {
    MapCameraViewPointInfo& leg = _viewInfo.front();
    // `left` is the time that remains in this frame. `NeedTime` returns -1 for a movement without duration,
    // so `left` stays above 0, and the next movement starts in the same frame.
    left -= leg.NeedTime();
    if (!leg.Update(*mapCamera, dt)) continue;
    _viewInfo.pop_front();
    // A leg is triggered only when it reaches the front, after the one before it has finished.
    if (!_viewInfo.empty()) _viewInfo.front().Tigger(*mapCamera);
  }
}

void MapCamera::FollowTarget(Ref<Node> target, float speed, std::function<void()> finished) {
  // Comes before the null check, so a null target simply ends the current following. The earlier
  // callback is dropped without being called.
  ResetFollowInfo();
  if (!target) return;
  _followTarget = target;
  _followSpeed = speed;
  _followFinished = std::move(finished);
  Step();
}

void MapCamera::ResetFollowInfo() {
  _followTarget = nullptr;
  _followSpeed = -1;
  _followFinished = nullptr;
  StopSpeed();
}

}  // namespace tansy
