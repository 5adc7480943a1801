#pragma once

#include "engine/tween/Sequence.h"

namespace tansy {

/// An animation that invites the player to tap an object. The object is squeezed, rises, tilts twice, and
/// comes down again.
struct Hop {
  /// Factors for the object's width. The object is first scaled to `squeeze[0]`, then to `squeeze[1]`. After
  /// it has tilted, it is scaled to `release[0]`, then to `release[1]`.
  float squeeze[2] = {1.15f, 1}, release[2] = {1.15f, 1};
  /// Local y position of the object at the top of the hop, and after the hop.
  float raisedY = 30, restY = 0;

  /// Returns the animation for a node. It plays once and ends with a short pause.
  Sequence Of(const Ref<Node>& thing) const;
};

}  // namespace tansy
