#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "game/shell/rewards/MergeRewardItem.h"

namespace tansy {

class MergeItemData;

/// An entry of a pool. The greater its weight, the more often it is drawn.
struct MergeRewardItemWithWidget {
  MergeRewardItemWithWidget(MergeRewardItem reward, int32_t itsWeight)
      : rewardItem(std::move(reward)), weight(itsWeight) {}

  MergeRewardItem rewardItem;
  int32_t weight;
};

/// A pool from which one reward is drawn at a time.
class MergeRewardItemPool {
 public:
  explicit MergeRewardItemPool(std::string id = "") : poolID(std::move(id)) {}

  std::string poolID;
  std::vector<MergeRewardItemWithWidget> rewardItemsList;
  int32_t totalWeight = 0;

  void TryAddMergeRewardItem(MergeRewardItemWithWidget entry);
  bool HasMergeRewardItem() const { return !rewardItemsList.empty(); }
  /// Draws a reward. A single entry is always drawn, whatever its weight. Returns an empty reward if there
  /// are no entries or no weights.
  MergeRewardItem GetRandomRewardItem() const;

  // --- Defined in the board ------------------------------------------------------------------

  /// Returns the output of one tap on the generator. The first outputs
  /// during a tutorial are the same for every player.
  static MergeRewardItem FindItemFromPool(const std::string& pondId, MergeItemData& item);
  /// Draws an item to be fed to `item`; empty if the pool gives nothing.
  static std::string FindSwallowPrefabFromPool(const std::string& pondId, MergeItemData& item);
};

}  // namespace tansy
