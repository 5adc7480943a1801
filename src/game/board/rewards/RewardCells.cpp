/*
 * Parses rewards from table cells and reports text that can't be read.
 */
#include "game/board/rewards/RewardCells.h"

namespace tansy::Cells {

void Reward(const TableCell& cell, MergeRewardItem& reward) {
  const std::string text = cell.Text();
  if (const auto read = MergeRewardItem::Parse(text))
    reward = *read;
  else if (!text.empty())
    cell.Reject("name with a count");
}

void Rewards(const TableCell& cell, std::vector<MergeRewardItem>& rewards) {
  // A bad piece doesn't stop the loop: the readable rewards are kept, and the cell is rejected
  // once at the end.
  bool isSound = true;
  for (const std::string& piece : cell.Split(';')) {
    if (auto read = MergeRewardItem::Parse(piece))
      rewards.push_back(std::move(*read));
    else
      isSound &= piece.empty();
  }
  if (!isSound) cell.Reject("list of names with counts");
}

void RewardText(const TableCell& cell, std::string& text) {
  text = cell.Text();
  std::vector<MergeRewardItem> rewards;
  Rewards(cell, rewards);
}

}  // namespace tansy::Cells
