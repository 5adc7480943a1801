#include "game/economy/packs/PackGrant.h"

#include "base/Log.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/shell/manager/GameManager.h"
#include "sdk/foundation/core/RewardPack.h"

namespace tansy {

std::vector<MergeRewardItem> AllRewardsOf(const Osprey::RewardPacks::RewardPackContainer& container) {
  std::vector<MergeRewardItem> rewards;
  for (const auto& reward : container.Rewards()) rewards.push_back({reward.Name, reward.Num, ""});
  return rewards;
}

std::vector<MergeRewardItem> RewardsOf(const Osprey::RewardPacks::RewardPackContainer& container) {
  std::vector<MergeRewardItem> rewards = AllRewardsOf(container);
  std::erase_if(rewards, [](const MergeRewardItem& reward) {
    if (!reward.IsKnown()) Log::Warning("A pack gives what doesn't exist: " + reward.name);
    return !reward.IsKnown();
  });
  return rewards;
}

void GrantPack(const std::vector<MergeRewardItem>& rewards, const std::string& saveId, Vec3 from) {
  const auto board = MergeLevelManager::Instance().CurrentMapData;
  GameManager::Instance()->Give({.rewards = rewards,
                                 .reason = saveId,
                                 .show = RewardShow::Flight,
                                 .from = from,
                                 .board = board ? board->LevelName : MergeLevelManager::MapName_Main});
}

}  // namespace tansy
