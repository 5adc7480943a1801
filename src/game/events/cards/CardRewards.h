#pragma once

#include <string>
#include <vector>

#include "game/shell/rewards/MergeRewardItem.h"

namespace tansy {

/// Returns the rewards for a complete group of cards. If `groupName` is `CollectCardSystem::FinalReward`,
/// returns those for the complete album. Empty if the configuration has none.
std::vector<MergeRewardItem> CardRewards(const std::string& groupName);

}  // namespace tansy
