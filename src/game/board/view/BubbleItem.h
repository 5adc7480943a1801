#pragma once

#include "engine/core/Component.h"

namespace tansy {

/// The view of a bubble that floats over the board.
class BubbleItem : public Component {
 public:
  /// It no longer floats, and its particles stop; then it can go back to the pool.
  void StopAllBubbleStates();
};

}  // namespace tansy
