#pragma once

#include <optional>

#include "engine/tween/Tween.h"

namespace tansy {

/// A reward that can be taken asks for it: it squeezes itself, tilts, and hops, again and again.
class RewardAttention {
 public:
  struct Moves {
    float restScale;
    /// One after another before the tilts, and after them.
    float squeeze[2], release[2];
    float raisedY, restY = 0;
    std::optional<Vec3> restPlace;
  };

  /// Once stopped it stays so: what was taken is not to be had again.
  void Set(bool runs, const Ref<Node>& reward, const Moves& moves);

 private:
  Tween run_;
  bool wasStarted_ = false;
};

}  // namespace tansy
