#pragma once

#include "engine/core/Component.h"

namespace tansy {

/// A figure that is seen from one side only. Whichever way the object above it turns, it stays
/// flat before the camera, and looks to the left or to the right.
class FlatFigure : public Component {
 public:
  /// The side that it looks to as it is drawn.
  bool looksLeft = true;

  void OnCreate() override;
  void OnLateFrame() override;

  HAS_MEMBERS(FlatFigure)

 private:
  Vec3 scale_{1};
  bool isMirrored_ = false;
};

}  // namespace tansy
