#pragma once

#include "base/Vectors.h"

namespace tansy {

class Camera;

/// One leg of a flight of the map's camera.
class MapCameraViewPointInfo {
 public:
  using TimeFunction = float (*)(float);

  /// A `targetOrthographicSize` of 0 or less keeps the current size. If `timeLength` is 0 or less, the camera
  /// jumps to the target.
  MapCameraViewPointInfo(Vec3 target, float targetOrthographicSize, float timeLength,
                         TimeFunction timeFunc = nullptr)
      : _target(target),
        _targetOrthographicSize(targetOrthographicSize),
        _timeLength(timeLength),
        _timeFunc(timeFunc) {}

  Vec3 Target() const { return _target; }
  /// Starts the leg from the current position and orthographic size of the camera.
  void Tigger(const Camera& camera);
  /// Moves the camera. Returns whether the leg is done.
  bool Update(Camera& camera, float dt);
  /// Returns the seconds until the end of the leg; -1 if the leg has no duration or has ended.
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
