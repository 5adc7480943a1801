#pragma once

#include <string>
#include <vector>

#include "game/shell/rewards/MergeRewardItem.h"

namespace tansy {

/// What a full group of cards brings, or under `CollectCardSystem::FinalReward` the full album. Empty where
/// nothing is set.
std::vector<MergeRewardItem> CardRewards(const std::string& groupName);

}  // namespace tansy
