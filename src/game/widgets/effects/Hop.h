#pragma once

#include "engine/tween/Sequence.h"

namespace tansy {

/// How a thing asks to be tapped: it squeezes itself, rises, tilts twice, and comes down again.
struct Hop {
  /// Its width, one after another, before the tilts and after them.
  float squeeze[2] = {1.15f, 1}, release[2] = {1.15f, 1};
  float raisedY = 30, restY = 0;

  /// Once, with a short rest behind it.
  Sequence Of(const Ref<Node>& thing) const;
};

}  // namespace tansy
