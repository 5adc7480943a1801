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

/// Rewards to draw from, one at a time.
class MergeRewardItemPool {
 public:
  explicit MergeRewardItemPool(std::string id = "") : poolID(std::move(id)) {}

  std::string poolID;
  std::vector<MergeRewardItemWithWidget> rewardItemsList;
  int32_t totalWeight = 0;

  void TryAddMergeRewardItem(MergeRewardItemWithWidget entry);
  bool HasMergeRewardItem() const { return !rewardItemsList.empty(); }
  /// An empty reward when the pool has no entry of any weight. A lone entry always comes.
  MergeRewardItem GetRandomRewardItem() const;

  // --- Defined in the board ------------------------------------------------------------------

  /// What one tap on the generator gives. The first ones of a tutorial are the same for
  /// every player.
  static MergeRewardItem FindItemFromPool(const std::string& pondId, MergeItemData& item);
  /// A dish for an item that eats; empty when the pool comes to nothing.
  static std::string FindSwallowPrefabFromPool(const std::string& pondId, MergeItemData& item);
};

}  // namespace tansy
