#pragma once

#include <cstdint>
#include <string>

#include "base/OrderedMap.h"
#include "toolkit/utils/Singleton.h"

namespace tansy {

/// Keeps track of how many slots the player has in the storage bag.
class StoreManager : public Singleton<StoreManager> {
 public:
  using CloudRecord = OrderedMap<std::string, int32_t>;

  /// Number of slots that the player has for free or has bought. Doesn't include the slots that come with the
  /// gold pass, the higher paid tier of the battle pass.
  int32_t commonGridCount = 5;

  /// Number of slots that come with the gold pass.
  int32_t bpGridCount() const { return 5; }
  /// Returns the number of slots that can be used now, including those of the gold pass if the player has it.
  int32_t totalGridCount() const;

  void UnlockStoreGrid();
  /// Moves the last items of the storage bag to the reward box if there are more items than slots, which
  /// happens when the gold pass ends.
  void CheckBagItemOutOfGrid();

  void LoadData();
  void SaveData();
  CloudRecord GetSaveDataToFirestore() const { return {{"count", commonGridCount}}; }
  /// Sets `commonGridCount` to the number of slots in a record from the cloud, and saves it. Does nothing if
  /// the record doesn't contain this number.
  void SetSaveDataFromFirestore(const CloudRecord& record);
};

}  // namespace tansy
