#pragma once

#include <string>
#include <vector>

#include "base/Vectors.h"
#include "game/shell/rewards/MergeRewardItem.h"

namespace tansy {

namespace Osprey::RewardPacks {
class RewardPackContainer;
}

/// What the service SDK names in its own form. What only a later version has is there, too, and waits for it.
std::vector<MergeRewardItem> AllRewardsOf(const Osprey::RewardPacks::RewardPackContainer& container);
/// For offers: the same without what doesn't exist.
std::vector<MergeRewardItem> RewardsOf(const Osprey::RewardPacks::RewardPackContainer& container);

/// Gives the player what a pack holds: everything that is bought, in the shop and in offers, comes
/// this way. Icons fly from `from`; items go to the reward box of the open board, or of the main
/// one. `saveId` says in reports what was bought.
void GrantPack(const std::vector<MergeRewardItem>& rewards, const std::string& saveId, Vec3 from = Vec3(0));

}  // namespace tansy
