/*
 * Blends the camera's position and size from the values that `Tigger` captures to the targets, so
 * `Tigger` has to run before the first `Update`.
 */
#include "game/map/camera/MapCameraViewPointInfo.h"

#include "base/Numbers.h"
#include "engine/core/Camera.h"
#include "engine/core/Node.h"

namespace tansy {

void MapCameraViewPointInfo::Tigger(const Camera& camera) {
  _start = camera.GetNode().LocalPosition();
  _startOrthographicSize = camera.OrthographicSize();
  _timeCount = 0;
}

bool MapCameraViewPointInfo::Update(Camera& camera, float dt) {
  _timeCount += dt;
  // With a length of 2 and a `dt` of 0.5, the first call gives 0.25. A length of 0 gives 1, which
  // also avoids the division.
  float share = _timeLength > 0 ? ToShare(_timeCount / _timeLength) : 1;
  if (_timeFunc) share = ToShare(_timeFunc(share));
  camera.GetNode().SetLocalPosition(glm::mix(_start, _target, share));
  if (_targetOrthographicSize > 0)
    camera.SetOrthographicSize(glm::mix(_startOrthographicSize, _targetOrthographicSize, share));
  return _timeCount >= _timeLength;
}

float MapCameraViewPointInfo::NeedTime() const {
  return _timeLength > 0 && _timeCount < _timeLength ? _timeLength - _timeCount : -1;
}

}  // namespace tansy
