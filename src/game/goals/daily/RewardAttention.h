#pragma once

#include <optional>

#include "game/widgets/effects/Hop.h"

namespace tansy {

/// The animation of a reward that the player can claim: it hops again and again until it is claimed.
class RewardAttention {
 public:
  struct Moves {
    float restScale;
    Hop hop;
    std::optional<Vec3> restPlace;
  };

  /// Starts the animation if `runs` is true, otherwise stops it. The animation can be started only once.
  void SetRunning(bool runs, const Ref<Node>& reward, const Moves& moves);

 private:
  Tween run_;
  bool wasStarted_ = false;
};

}  // namespace tansy
