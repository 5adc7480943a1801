#pragma once

#include "engine/core/SceneObject.h"

namespace tansy {

/// What lies under the pointer. Nothing in this game calls it.
class EventUtil {
 public:
  /// Whether it is a part of the interface.
  static bool IsPointerOverEventSystem();
  /// Whether the topmost collider at the pointer belongs to this object.
  static bool CheckMouseHit2D(Ref<SceneObject> go);
};

}  // namespace tansy
