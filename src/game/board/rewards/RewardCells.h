#pragma once

#include <string>
#include <vector>

#include "game/shell/rewards/MergeRewardItem.h"
#include "game/shell/tables/TableReader.h"

/// Functions that read table cells with rewards.
namespace tansy::Cells {

/// Reads a single reward from a cell such as "coins,50".
void Reward(const TableCell& cell, MergeRewardItem& reward);
/// Reads several rewards from a cell such as "coins,50;Wood_1,2". Appends them to `rewards`, so that several
/// columns can fill the same list.
void Rewards(const TableCell& cell, std::vector<MergeRewardItem>& rewards);
/// Stores the text of a cell such as "coins,50;Wood_1,2" without parsing it into rewards. If the text is
/// invalid, reports an error but still stores it.
void RewardText(const TableCell& cell, std::string& text);

}  // namespace tansy::Cells
