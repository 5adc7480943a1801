#pragma once

#include "base/Vectors.h"

namespace tansy {

class Camera;

/// One leg of a move of the map's camera.
class MapCameraViewPointInfo {
 public:
  using TimeFunction = float (*)(float);

  /// A size of 0 or less keeps the camera's, a time of 0 or less is a jump.
  MapCameraViewPointInfo(Vec3 target, float targetOrthographicSize, float timeLength,
                         TimeFunction timeFunc = nullptr)
      : _target(target),
        _targetOrthographicSize(targetOrthographicSize),
        _timeLength(timeLength),
        _timeFunc(timeFunc) {}

  Vec3 Target() const { return _target; }
  /// The leg begins where the camera is.
  void Tigger(const Camera& camera);
  /// Whether the leg is done.
  bool Update(Camera& camera, float dt);
  /// Seconds left; -1 for a jump and for a leg that is over.
  float NeedTime() const;

 private:
  Vec3 _target;
  float _targetOrthographicSize;
  float _timeLength;
  TimeFunction _timeFunc;
  Vec3 _start{0};
  float _startOrthographicSize = 0;
  float _timeCount = 0;
};

}  // namespace tansy
