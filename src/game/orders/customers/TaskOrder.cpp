#include "game/orders/customers/TaskOrder.h"

namespace tansy {

std::vector<MergeRewardItem> TaskOrder::GetTotalRewardList() const {
  std::vector<MergeRewardItem> rewards = timedRewardItems;
  if (!rewardItem.ShowRewardPrefabName().empty()) rewards.push_back(rewardItem);
  return rewards;
}

}  // namespace tansy
