#pragma once

#include <string>
#include <vector>

#include "game/shell/rewards/MergeRewardItem.h"
#include "game/shell/tables/TableReader.h"

/// Forms of cells that hold rewards.
namespace tansy::Cells {

/// "coins,50".
void Reward(const TableCell& cell, MergeRewardItem& reward);
/// "coins,50;Wood_1,2". Adds to what is there, so that several columns can fill one list.
void Rewards(const TableCell& cell, std::vector<MergeRewardItem>& rewards);
/// The same for fields that keep the text.
void RewardText(const TableCell& cell, std::string& text);

}  // namespace tansy::Cells
