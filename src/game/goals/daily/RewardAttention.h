#pragma once

#include <optional>

#include "game/widgets/effects/Hop.h"

namespace tansy {

/// Animates a reward that can be claimed to hop repeatedly.
class RewardAttention {
 public:
  struct Moves {
    float restScale;
    Hop hop;
    std::optional<Vec3> restPlace;
  };

  /// Starts or stops the animation. Once it was stopped, it can't be started again.
  void Set(bool runs, const Ref<Node>& reward, const Moves& moves);

 private:
  Tween run_;
  bool wasStarted_ = false;
};

}  // namespace tansy
