#pragma once

#include <string>
#include <vector>

#include "base/Vectors.h"
#include "game/shell/rewards/MergeRewardItem.h"

namespace tansy {

namespace Osprey::RewardPacks {
class RewardPackContainer;
}

/// Converts rewards of the service SDK. Each name occurs once, with the sum of its counts. Rewards that this
/// version of the game doesn't know are included, so that a later one can give them.
std::vector<MergeRewardItem> AllRewardsOf(const Osprey::RewardPacks::RewardPackContainer& container);
/// Like `AllRewardsOf`, but without unknown rewards. For offers.
std::vector<MergeRewardItem> RewardsOf(const Osprey::RewardPacks::RewardPackContainer& container);

/// Gives the player what a pack holds: everything that is bought, in the shop and in offers, comes
/// this way. Icons fly from `from`; items go to the reward box of the open board, or of the main
/// one. `saveId` says in reports what was bought.
void GrantPack(const std::vector<MergeRewardItem>& rewards, const std::string& saveId, Vec3 from = Vec3(0));

}  // namespace tansy
