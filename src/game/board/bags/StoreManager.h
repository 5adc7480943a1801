#pragma once

#include <cstdint>
#include <string>

#include "base/OrderedMap.h"
#include "toolkit/utils/Singleton.h"

namespace tansy {

/// The pages of the bag's panel, from left to right.
enum class BagPage : int32_t { Things = 1, Sources, Tools };

/// The number of slots in the storage bag.
class StoreManager : public Singleton<StoreManager> {
 public:
  using CloudRecord = OrderedMap<std::string, int32_t>;

  /// Number of slots: the free ones and those that the player bought.
  int32_t commonGridCount = 5;
  /// The page on which the bag opens next: the one with the latest item.
  BagPage opensOn = BagPage::Things;

  /// Number of slots that come with the gold pass.
  int32_t bpGridCount() const { return 5; }
  /// Number of slots that are open now.
  int32_t totalGridCount() const;

  void UnlockStoreGrid();
  /// Moves items to the reward box if they have lost their slots because the gold pass has ended.
  void CheckBagItemOutOfGrid();

  void LoadData();
  void SaveData();
  CloudRecord GetSaveDataToFirestore() const { return {{"count", commonGridCount}}; }
  /// A record without a count changes nothing.
  void SetSaveDataFromFirestore(const CloudRecord& record);
};

}  // namespace tansy
