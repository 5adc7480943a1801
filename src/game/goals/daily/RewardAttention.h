#pragma once

#include <optional>

#include "game/widgets/effects/Hop.h"

namespace tansy {

/// A reward that can be taken asks for it: it hops again and again.
class RewardAttention {
 public:
  struct Moves {
    float restScale;
    Hop hop;
    std::optional<Vec3> restPlace;
  };

  /// Once stopped it stays so: what was taken is not to be had again.
  void Set(bool runs, const Ref<Node>& reward, const Moves& moves);

 private:
  Tween run_;
  bool wasStarted_ = false;
};

}  // namespace tansy
