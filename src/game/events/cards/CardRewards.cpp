/*
 * Looks up the packs of a group in `totalRewardDic` and passes them to `AllRewardsOf`, which gives
 * the rewards.
 */
#include "game/events/cards/CardRewards.h"

#include "game/economy/packs/PackGrant.h"
#include "game/events/cards/CollectCardSystem.h"

namespace tansy {

std::vector<MergeRewardItem> CardRewards(const std::string& groupName) {
  const auto* const packs = CollectCardSystem::Instance().totalRewardDic.Find(groupName);
  return packs ? AllRewardsOf(*packs) : std::vector<MergeRewardItem>();
}

}  // namespace tansy
