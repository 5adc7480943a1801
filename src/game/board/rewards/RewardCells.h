#pragma once

#include <string>
#include <vector>

#include "game/shell/rewards/MergeRewardItem.h"
#include "game/shell/tables/TableReader.h"

/// Readers for table cells that contain rewards.
namespace tansy::Cells {

/// Reads a cell such as "coins,50".
void Reward(const TableCell& cell, MergeRewardItem& reward);
/// Reads a cell such as "coins,50;Wood_1,2". Appends to the list, so that several columns can fill it.
void Rewards(const TableCell& cell, std::vector<MergeRewardItem>& rewards);
/// Stores the text of a cell such as "coins,50;Wood_1,2". Reports an invalid text as an error, but stores it,
/// too.
void RewardText(const TableCell& cell, std::string& text);

}  // namespace tansy::Cells
