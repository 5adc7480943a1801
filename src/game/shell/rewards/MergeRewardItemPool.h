#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "game/shell/rewards/MergeRewardItem.h"

namespace tansy {

class MergeItemData;

/// An entry of a `MergeRewardItemPool`. The higher its weight, the more often it is selected: its probability
/// is proportional to its weight.
struct MergeRewardItemWithWidget {
  MergeRewardItemWithWidget(MergeRewardItem reward, int32_t itsWeight)
      : rewardItem(std::move(reward)), weight(itsWeight) {}

  MergeRewardItem rewardItem;
  int32_t weight;
};

/// A pool of weighted entries, from which rewards are selected at random.
class MergeRewardItemPool {
 public:
  explicit MergeRewardItemPool(std::string id = "") : poolID(std::move(id)) {}

  std::string poolID;
  std::vector<MergeRewardItemWithWidget> rewardItemsList;
  int32_t totalWeight = 0;

  void TryAddMergeRewardItem(MergeRewardItemWithWidget entry);
  bool HasMergeRewardItem() const { return !rewardItemsList.empty(); }
  /// Selects a reward at random. If there is only one entry, it is selected even if its weight is 0. Returns
  /// an empty reward if there are no entries, or if there are several and all their weights are 0.
  MergeRewardItem GetRandomRewardItem() const;

  // --- Defined in the board ------------------------------------------------------------------

  /// Selects at random what the generator `item` produces when it is tapped once. `pondId` is the id of the
  /// pool to select from. During a tutorial, the first products of the generator "ConA_4" are fixed instead.
  static MergeRewardItem FindItemFromPool(const std::string& pondId, MergeItemData& item);
  /// Selects at random, from the pool with the id `pondId`, an item that the player must feed to `item`.
  /// Returns an empty string if the pool yields nothing.
  static std::string FindSwallowPrefabFromPool(const std::string& pondId, MergeItemData& item);
};

}  // namespace tansy
