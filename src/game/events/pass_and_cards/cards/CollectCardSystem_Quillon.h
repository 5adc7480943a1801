#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "toolkit/utils/SceneSingleton.h"

namespace tansy {

/// Joins the card collection to the game.
class CollectCardSystem_Quillon : public Singleton<CollectCardSystem_Quillon> {
 public:
  /// Opens the season, if one is on. There is none yet.
  void InitCollectCardSystem() {}
  /// Told of each new level, at which the season may open.
  std::function<void(int32_t)> levelUpAction;

  static bool IsCollectCardItem(const std::string& itemName);
};

}  // namespace tansy
