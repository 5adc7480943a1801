#pragma once

#include <cstdint>
#include <string>

#include "base/OrderedMap.h"
#include "toolkit/utils/Singleton.h"

namespace tansy {

/// The pages of the bag's panel, from the left.
enum class BagPage : int32_t { Things = 1, Sources, Tools };

/// How many items the storage bag may hold.
class StoreManager : public Singleton<StoreManager> {
 public:
  using CloudRecord = OrderedMap<std::string, int32_t>;

  /// The free slots and those that the player bought.
  int32_t commonGridCount = 5;
  /// The page on which the bag opens next: where the latest item was put.
  BagPage opensOn = BagPage::Things;

  /// The slots that come with the gold pass.
  int32_t bpGridCount() const { return 5; }
  /// All that are open now.
  int32_t totalGridCount() const;

  void UnlockStoreGrid();
  /// Items that have no slot any more, as the gold pass has ended, wait in the reward box.
  void CheckBagItemOutOfGrid();

  void LoadData();
  void SaveData();
  CloudRecord GetSaveDataToFirestore() const { return {{"count", commonGridCount}}; }
  /// A record without a count changes nothing.
  void SetSaveDataFromFirestore(const CloudRecord& record);
};

}  // namespace tansy
