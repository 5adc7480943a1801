#pragma once

#include <cstdint>
#include <string>

#include "base/Delegate.h"
#include "game/events/cards/CollectCardSystem.h"
#include "game/shell/rewards/MergeRewardItem.h"

namespace tansy {

/// Joins the card collection to the game: gives it its tables, texts and rewards, opens its panels,
/// and tries again to open the season with each new level.
class CollectCardSystem_Quillon : public Singleton<CollectCardSystem_Quillon> {
 public:
  /// At the start, and again whenever the player's record has changed.
  void InitCollectCardSystem();
  /// Opens the season for who has reached its level.
  void CheckOpen(int32_t curLevel);
  /// Told of each new level.
  Multicast<int32_t> levelUpAction;

  static bool IsCollectCardItem(const std::string& itemName);
  /// Returns gems in place of a parcel or camera that can bring no new photo, and any other reward unchanged.
  static MergeRewardItem WithoutUselessPhotos(MergeRewardItem reward);

  static std::string GetSaveDataToFirestore() { return CollectCardSystem::GetSaveDataToFirestore(); }
  static void SetSaveDataFromFirestore(const std::string& record) {
    CollectCardSystem::Instance().SetSaveDataFromFirestore(record);
  }

 private:
  void ListenToPanels();

  bool hasInitSystem = false;
  std::string cardJson;
  std::string pondJson;
};

}  // namespace tansy
