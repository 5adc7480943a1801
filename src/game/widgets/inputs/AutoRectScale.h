#pragma once

#include "engine/core/SceneObject.h"

namespace tansy {

/// Scales its object so that it covers a rectangle completely, without distorting it. Runs once, when the
/// object first appears. Unused by this game.
class AutoRectScale : public Component {
 public:
  Ref<Rect> adaptRectTrans;

  void OnBegin() override;

  HAS_MEMBERS(AutoRectScale)
};

}  // namespace tansy
