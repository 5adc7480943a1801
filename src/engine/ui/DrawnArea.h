#pragma once

#include "base/Vectors.h"
#include "engine/core/Component.h"

namespace tansy {

/// The area that an object and everything below it take up, in the units of the object. While this area lies
/// outside the screen, none of them is drawn, which saves time in a large scene. So nothing below the object
/// may ever leave the area. The object has to face the camera: if it turns sideways, its area becomes narrow.
/// Has no effect inside a PaintedOnce.
class DrawnArea final : public Component {
 public:
  const Area& GetArea() const { return area_; }
  void SetArea(const Area& area) { area_ = area; }

  HAS_MEMBERS(DrawnArea)

 private:
  Area area_{0, 0, 0, 0};
};

}  // namespace tansy
