#pragma once

#include "engine/core/Component.h"

namespace tansy {

/// Keeps a flat picture turned to the camera, whichever way its parent turns. Mirrors the picture so that it
/// looks to the left or to the right, as its parent does.
class FlatFigure : public Component {
 public:
  /// Whether the picture looks to the left when it isn't mirrored.
  bool looksLeft = true;

  void OnCreate() override;
  void OnLateFrame() override;

  HAS_MEMBERS(FlatFigure)

 private:
  Vec3 scale_{1};
  bool isMirrored_ = false;
};

}  // namespace tansy
