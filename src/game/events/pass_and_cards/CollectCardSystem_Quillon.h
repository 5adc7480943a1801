#pragma once

#include <string>

#include "toolkit/utils/SceneSingleton.h"

namespace tansy {

/// Joins the card collection to the game.
class CollectCardSystem_Quillon : public Singleton<CollectCardSystem_Quillon> {
 public:
  /// Opens the season, if one is on. There is none yet.
  void InitCollectCardSystem() {}
  static bool IsCollectCardItem(const std::string& itemName);
};

}  // namespace tansy
