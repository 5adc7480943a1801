#pragma once

#include "engine/core/Component.h"

namespace tansy {

/// A saved view of the map. The name of its object is the name of the view. Unused by this game.
class MapCameraViewPoint : public Component {
 public:
  /// Position of the camera, in the units of its parent.
  Vec3 TargetView() const { return _targetView; }
  float cameraOrthographicSize = 0;

  HAS_MEMBERS(MapCameraViewPoint)

 private:
  Vec3 _targetView{0};
};

}  // namespace tansy
