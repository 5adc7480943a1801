#pragma once

#include "engine/core/SceneObject.h"

namespace tansy {

/// Finds out what lies under the pointer. Unused by this game.
class EventUtil {
 public:
  /// Returns whether the pointer is over a part of the interface.
  static bool IsPointerOverEventSystem();
  /// Returns whether the topmost collider at the pointer belongs to this object.
  static bool CheckMouseHit2D(Ref<SceneObject> go);
};

}  // namespace tansy
