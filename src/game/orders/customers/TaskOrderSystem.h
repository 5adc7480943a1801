#pragma once

#include <cstdint>

#include "toolkit/utils/SceneSingleton.h"

namespace tansy {

/// The customers' orders.
class TaskOrderSystem : public Singleton<TaskOrderSystem> {
 public:
  /// The player's level; 0 before the player is loaded.
  static int32_t CurrentLevel();

  /// No customers come yet.
  void InitSystem() {}
};

}  // namespace tansy
