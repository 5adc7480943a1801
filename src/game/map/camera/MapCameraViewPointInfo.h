#pragma once

#include "base/Vectors.h"

namespace tansy {

class Camera;

/// A movement of the map's camera to a target. `MapCamera` performs several of them one after another.
class MapCameraViewPointInfo {
 public:
  using TimeFunction = float (*)(float);

  /// A `targetOrthographicSize` of 0 or less keeps the current size. If `timeLength` is 0 or less, the camera
  /// jumps to the target. `timeFunc` is an easing function, such as `Easing::SineIn`. If it is null, the
  /// camera moves at a constant speed.
  MapCameraViewPointInfo(Vec3 target, float targetOrthographicSize, float timeLength,
                         TimeFunction timeFunc = nullptr)
      : _target(target),
        _targetOrthographicSize(targetOrthographicSize),
        _timeLength(timeLength),
        _timeFunc(timeFunc) {}

  Vec3 Target() const { return _target; }
  /// Starts the movement from the current position and orthographic size of the camera.
  void Tigger(const Camera& camera);
  /// Moves the camera on by `dt` seconds. Returns whether the movement is complete.
  bool Update(Camera& camera, float dt);
  /// Returns the seconds until the end of the movement; -1 if the movement has no duration or has ended.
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
