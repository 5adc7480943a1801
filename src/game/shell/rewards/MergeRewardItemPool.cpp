/*
 * Collects weighted rewards and draws one by its share of the total weight.
 */
#include "game/shell/rewards/MergeRewardItemPool.h"

#include <algorithm>
#include <limits>

#include "base/Log.h"
#include "base/Random.h"

namespace tansy {

void MergeRewardItemPool::TryAddMergeRewardItem(MergeRewardItemWithWidget entry) {
  // The sum is formed in 64 bits and clamped, so it can't overflow.
  constexpr int64_t least = std::numeric_limits<int32_t>::min(), most = std::numeric_limits<int32_t>::max();
  totalWeight = static_cast<int32_t>(std::clamp(int64_t{totalWeight} + entry.weight, least, most));
  rewardItemsList.push_back(std::move(entry));
}

MergeRewardItem MergeRewardItemPool::GetRandomRewardItem() const {
  if (rewardItemsList.empty()) {
    Log::Error("prefabList is empty");
    return {};
  }
  if (rewardItemsList.size() == 1) return rewardItemsList.front().rewardItem;
  if (totalWeight < 1) return {};
  const int32_t drawn = Random::Int(1, totalWeight);
  int64_t sum = 0;
  // With weights 1 and 3, a draw of 1 selects the first entry, and 2 to 4 the second.
  for (const MergeRewardItemWithWidget& entry : rewardItemsList)
    if ((sum += entry.weight) >= drawn) return entry.rewardItem;
  return {};
}

}  // namespace tansy
