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

/// Gives the player the rewards of a pack. The shop and all offers use it. Icons fly from `from`. Items go to
/// the reward box of the open board, or of the main board if none is open. `saveId` names the purchase in
/// reports.
void GrantPack(const std::vector<MergeRewardItem>& rewards, const std::string& saveId, Vec3 from = Vec3(0));

}  // namespace tansy
