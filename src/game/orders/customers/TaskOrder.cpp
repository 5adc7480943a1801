/*
 * Collects the rewards of an order for display and checks whether its needs can be met at all.
 */
#include "game/orders/customers/TaskOrder.h"

#include <algorithm>

#include "game/board/items/MergeItemDefinition.h"

namespace tansy {

std::vector<MergeRewardItem> TaskOrder::GetTotalRewardList() const {
  std::vector<MergeRewardItem> rewards = timedRewardItems;
  if (!rewardItem.ShowRewardPrefabName().empty()) rewards.push_back(rewardItem);
  return rewards;
}

// `all_of` is true for an empty list, so that case is ruled out first.
bool TaskOrder::CanBeFilled(const std::vector<MergeRewardItem>& needs) {
  return !needs.empty() && std::ranges::all_of(needs, [](const MergeRewardItem& need) {
    return need.num > 0 && MergeItemDefinition::Find(need.name);
  });
}

}  // namespace tansy
