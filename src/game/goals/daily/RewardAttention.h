#pragma once

#include <optional>

#include "game/widgets/effects/Hop.h"

namespace tansy {

/// The repeated hop of a reward that can be claimed.
class RewardAttention {
 public:
  struct Moves {
    float restScale;
    Hop hop;
    std::optional<Vec3> restPlace;
  };

  /// Starts or stops the animation. It starts only once: after a stop, it can't be started again.
  void Set(bool runs, const Ref<Node>& reward, const Moves& moves);

 private:
  Tween run_;
  bool wasStarted_ = false;
};

}  // namespace tansy
