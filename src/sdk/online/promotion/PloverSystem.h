#pragma once

#include "sdk/online/promotion/CrossPromotionSystem.h"

namespace tansy {

/// Promotes other games when the player comes back to this one.
class PloverSystem {
 public:
  /// The last step of the game's start.
  static void Init() {
    if (const Ref<CrossPromotionSystem> system = CrossPromotionSystem::GetInstance()) system->InitSystem();
  }
};

}  // namespace tansy
