#pragma once

#include "engine/core/Component.h"

namespace tansy {

/// A saved view of the map. The name of its object is the name of the view. Unused by this game.
class MapCameraViewPoint : public Component {
 public:
  /// Returns the position of the camera, relative to the camera's parent.
  Vec3 TargetView() const { return _targetView; }
  float cameraOrthographicSize = 0;

  HAS_MEMBERS(MapCameraViewPoint)

 private:
  Vec3 _targetView{0};
};

}  // namespace tansy
