#pragma once

#include "engine/core/Component.h"

namespace tansy {

/// A view of the map that has a name: its object's.
class MapCameraViewPoint : public Component {
 public:
  /// Where the camera then stands, in its parent's units.
  Vec3 TargetView() const { return _targetView; }
  float cameraOrthographicSize = 0;

  HAS_MEMBERS(MapCameraViewPoint)

 private:
  Vec3 _targetView{0};
};

}  // namespace tansy
