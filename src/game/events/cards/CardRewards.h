#pragma once

#include <string>
#include <vector>

#include "game/shell/rewards/MergeRewardItem.h"

namespace tansy {

/// Returns the rewards for a complete group of cards, or for the complete album if the name is
/// `CollectCardSystem::FinalReward`. Empty if none are configured.
std::vector<MergeRewardItem> CardRewards(const std::string& groupName);

}  // namespace tansy
