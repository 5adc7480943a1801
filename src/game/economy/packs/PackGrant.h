#pragma once

#include <string>
#include <vector>

#include "base/Vectors.h"
#include "game/shell/rewards/MergeRewardItem.h"

namespace tansy {

namespace Osprey::RewardPacks {
class RewardPackContainer;
}

/// Converts rewards of the service SDK to rewards of the game, and adds up equal ones. Includes rewards that
/// this version of the game doesn't know, so that a later version can grant them.
std::vector<MergeRewardItem> AllRewardsOf(const Osprey::RewardPacks::RewardPackContainer& container);
/// Like `AllRewardsOf`, but without rewards that this version of the game doesn't know. Used for offers.
std::vector<MergeRewardItem> RewardsOf(const Osprey::RewardPacks::RewardPackContainer& container);

/// Grants the rewards of a pack from the shop or an offer. Icons fly from `from` to their counters. Items are
/// added to the reward box of the open board, or of the main board if none is open. `saveId` identifies the
/// purchase in analytics.
void GrantPack(const std::vector<MergeRewardItem>& rewards, const std::string& saveId, Vec3 from = Vec3(0));

}  // namespace tansy
