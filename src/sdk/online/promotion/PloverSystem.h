#pragma once

#include "sdk/online/promotion/CrossPromotionSystem.h"

namespace tansy {

/// Starts the promotion of other apps.
class PloverSystem {
 public:
  /// Called at the end of the game's start.
  static void Init() {
    if (const Ref<CrossPromotionSystem> system = CrossPromotionSystem::GetInstance()) system->InitSystem();
  }
};

}  // namespace tansy
