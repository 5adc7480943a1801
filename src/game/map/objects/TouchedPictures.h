#pragma once

#include <vector>

#include "engine/input/PointerEvents.h"

namespace tansy {

/// What a finger meets on the map beside the colliders: every picture of something that answers a tap,
/// wherever its look puts it. So a wide pond answers as far as its water goes, and a new look needs no
/// collider of its own. The map asks it for as long as there is one.
class TouchedPictures {
 public:
  /// The objects of the pictures under the pixel. The one on top comes first among those at one depth.
  static std::vector<WorldHit> HitsAt(const Camera& camera, Vec2 pixel);
};

}  // namespace tansy
