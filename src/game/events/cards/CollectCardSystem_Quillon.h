#pragma once

#include <cstdint>
#include <string>

#include "base/Delegate.h"
#include "game/events/cards/CollectCardSystem.h"

namespace tansy {

/// Connects the card collection to the game. Provides its tables, texts and rewards, opens its panels, and
/// tries to open the season at each new level.
class CollectCardSystem_Quillon : public Singleton<CollectCardSystem_Quillon> {
 public:
  /// Opens the season. Called at the start, and again after the cloud has replaced the player's record.
  void InitCollectCardSystem();
  /// Called when the player reaches a new level. Opens the season if `curLevel` is high enough.
  void CheckOpen(int32_t curLevel);
  /// Raised when the player reaches a new level. The argument is the new level.
  Multicast<int32_t> levelUpAction;

  static bool IsCollectCardItem(const std::string& itemName);

  static std::string GetSaveDataToFirestore() { return CollectCardSystem::GetSaveDataToFirestore(); }
  static void SetSaveDataFromFirestore(const std::string& record) {
    CollectCardSystem::Instance().SetSaveDataFromFirestore(record);
  }

 private:
  void ListenToPanels();

  bool hasInitSystem = false;
  /// Whether the season is being opened. Rewards that are offered meanwhile wait until no other panel is
  /// open, because the game may still be loading.
  bool isOpening_ = false;
  std::string cardJson;
  std::string pondJson;
};

}  // namespace tansy
