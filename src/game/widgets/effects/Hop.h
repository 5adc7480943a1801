#pragma once

#include "engine/tween/Sequence.h"

namespace tansy {

/// An animation that invites the player to tap an object. The object is squeezed, rises, tilts twice, and
/// comes down again.
struct Hop {
  /// Horizontal scales of the object, each applied in turn: `squeeze` before it tilts, `release` afterwards.
  float squeeze[2] = {1.15f, 1}, release[2] = {1.15f, 1};
  float raisedY = 30, restY = 0;

  /// Returns the animation for a node. It plays once and ends with a short pause.
  Sequence Of(const Ref<Node>& thing) const;
};

}  // namespace tansy
