#pragma once

#include <vector>

#include "engine/input/PointerEvents.h"

namespace tansy {

/// Makes map objects react to taps on any of their visible pictures, in addition to colliders. A wide pond
/// reacts as far as its water reaches, and a new look needs no collider of its own. Registered by
/// `MapManager` as long as there is a map.
class TouchedPictures {
 public:
  /// Returns the objects whose pictures lie under the pixel. Among pictures at the same distance from the
  /// camera, the one that is drawn on top comes first.
  static std::vector<WorldHit> HitsAt(const Camera& camera, Vec2 pixel);
};

}  // namespace tansy
