#pragma once

#include "engine/core/SceneObject.h"

namespace tansy {

/// Scales its object, when that first shows, so that it covers a rectangle and keeps its shape. No
/// template of this game has one.
class AutoRectScale : public Component {
 public:
  Ref<Rect> adaptRectTrans;

  void OnBegin() override;

  HAS_MEMBERS(AutoRectScale)
};

}  // namespace tansy
