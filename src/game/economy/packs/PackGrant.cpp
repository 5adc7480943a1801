/*
 * Converts the SDK's rewards and hands them to the game. `RewardsOf` builds on the sums of
 * `AllRewardsOf` and removes unknown names. `GrantPack` doesn't filter or add up anything itself;
 * it passes on the list it gets.
 */
#include "game/economy/packs/PackGrant.h"

#include <algorithm>
#include <limits>

#include "base/Log.h"
#include "base/OrderedMap.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/shell/manager/GameManager.h"
#include "sdk/foundation/core/RewardPack.h"

namespace tansy {

std::vector<MergeRewardItem> AllRewardsOf(const Osprey::RewardPacks::RewardPackContainer& container) {
  // Add up equal rewards. Data from the server could list the same reward thousands of times, and each entry
  // would animate its own icons.
  OrderedMap<std::string, int64_t> counts;
  // The sums have 64 bits because they can exceed the 32 bits of a reward's count. Two entries of
  // 2,000,000,000 add up to 4,000,000,000, which is then limited to 2,147,483,647.
  for (const auto& reward : container.Rewards()) counts[reward.Name] += reward.Num;
  constexpr int64_t Most = std::numeric_limits<int32_t>::max();
  std::vector<MergeRewardItem> rewards;
  for (const auto& [name, count] : counts)
    rewards.push_back({name, static_cast<int32_t>(std::min(count, Most)), ""});
  return rewards;
}

std::vector<MergeRewardItem> RewardsOf(const Osprey::RewardPacks::RewardPackContainer& container) {
  std::vector<MergeRewardItem> rewards = AllRewardsOf(container);
  // Equal names are already merged here, so an unknown reward is logged once per call, however
  // often the pack lists it.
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
