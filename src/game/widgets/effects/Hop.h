#pragma once

#include "engine/tween/Sequence.h"

namespace tansy {

/// An animation that invites the player to tap an object. The object is
/// squeezed, rises, tilts twice and comes down again.
struct Hop {
  /// Scales of the object's width, one after the other: `squeeze` before it tilts, `release` after it.
  float squeeze[2] = {1.15f, 1}, release[2] = {1.15f, 1};
  float raisedY = 30, restY = 0;

  /// Returns the animation, which plays once and ends with a short pause.
  Sequence Of(const Ref<Node>& thing) const;
};

}  // namespace tansy
