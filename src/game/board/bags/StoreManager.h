#pragma once

#include <cstdint>
#include <string>

#include "base/OrderedMap.h"
#include "toolkit/utils/Singleton.h"

namespace tansy {

/// The pages of `UIPanel_Store`, from left to right: the storage bag for all kinds of items, the container
/// bag for generators, and the tool bag.
enum class BagPage : int32_t { Things = 1, Sources, Tools };

/// Keeps track of how many slots the player has in the storage bag.
class StoreManager : public Singleton<StoreManager> {
 public:
  using CloudRecord = OrderedMap<std::string, int32_t>;

  /// Number of slots that the player has for free or has bought. Doesn't include the slots that come with the
  /// gold pass, the higher paid tier of the battle pass.
  int32_t commonGridCount = 5;
  /// The page that `UIPanel_Store` shows when it opens next. Putting an item into a bag sets it to the page
  /// of this bag. Opening the panel resets it to the storage bag.
  BagPage opensOn = BagPage::Things;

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
