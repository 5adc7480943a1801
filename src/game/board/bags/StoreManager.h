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

  /// Number of free and bought slots. Doesn't include the slots of the gold pass.
  int32_t commonGridCount = 5;
  /// The page that the panel of the bags shows when it opens next: the page of the item that was put into a
  /// bag last.
  BagPage opensOn = BagPage::Things;

  /// Number of slots that come with the gold pass.
  int32_t bpGridCount() const { return 5; }
  /// Returns the number of slots that can be used now, including those of the gold pass if the player has it.
  int32_t totalGridCount() const;

  void UnlockStoreGrid();
  /// Moves items to the reward box if they have lost their slots because the gold pass has ended.
  void CheckBagItemOutOfGrid();

  void LoadData();
  void SaveData();
  CloudRecord GetSaveDataToFirestore() const { return {{"count", commonGridCount}}; }
  /// Takes over the number of slots from the cloud's record. If the record has none, nothing changes.
  void SetSaveDataFromFirestore(const CloudRecord& record);
};

}  // namespace tansy
