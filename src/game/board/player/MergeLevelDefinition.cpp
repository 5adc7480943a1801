#include "game/board/player/MergeLevelDefinition.h"

#include "base/Format.h"
#include "base/Log.h"
#include "base/Numbers.h"
#include "game/board/rewards/RewardCells.h"

namespace tansy {

namespace {

const std::string TableName = "LevelAndReward";

/// Reads how many orders are open at a player level: a single number such as "4" for all orders together, or
/// a list such as "2,1,0" with a number for each difficulty.
void ReadOrders(const TableCell& cell, int32_t& number, std::vector<int32_t>& ofEachDifficulty) {
  const std::vector<std::string> parts = cell.Split(',');
  if (parts.size() == 1) {
    cell.Read(number);
  } else if (parts.size() == 3) {
    ofEachDifficulty.assign(3, 0);
    for (size_t i = 0; i < 3; ++i)
      if (!TryParseInt32(parts[i], ofEachDifficulty[i])) cell.Reject("number of orders, or three");
  } else {
    cell.Reject("number of orders, or three");
  }
}

/// Reads a cell with a single reward, and adds it to the rewards of the level.
void ReadReward(const TableCell& cell, std::vector<MergeRewardItem>& rewards) {
  MergeRewardItem reward;
  Cells::Reward(cell, reward);
  if (!reward.name.empty()) rewards.push_back(std::move(reward));
}

}  // namespace

void MergeLevelDefinition::LoadBaseData(const TableRow& row) {
  using Level = MergeLevelDefinition;
  static const TableColumns<Level> columns = {
      {"Level", &Level::level},
      {"IntervalEXP", &Level::CountExp},
      {"SumEXP", &Level::AllExp},
      {"Reward1", &Level::levelRewardList, ReadReward},
      {"Reward2", &Level::levelRewardList, ReadReward},
      {"Reward3", &Level::levelRewardList, ReadReward},
      {"order_coin_num",
       [](Level& level, const TableCell& cell) {
         ReadOrders(cell, level.order_coin_num, level.coin_num_difficults);
       }},
      {"order_tool_num",
       [](Level& level, const TableCell& cell) {
         ReadOrders(cell, level.order_tool_num, level.tool_num_difficults);
       }},
  };
  ReadRow(*this, TableName, row, columns);
}

void MergeLevelDefinition::Init() {
  LevelDefinitionDict->Clear();
  LevelStoreItemDict->Clear();
  for (const TableRow& row : RowsOf(TableName)) {
    MergeLevelDefinition definition;
    definition.LoadBaseData(row);
    const int32_t level = definition.level;
    // Levels start at 1. A row without a valid number has level 0.
    if (level < 1) continue;
    if (LevelDefinitionDict->Has(level)) {
      Log::Warning(Format("{0} has two rows for level {1}", TableName, level));
      continue;
    }
    LevelDefinitionDict->Add(level, std::move(definition));
    WithCell(TableName, row, "store", [level](const TableCell& cell) {
      if (!cell.Text().empty()) LevelStoreItemDict->Add(level, cell.Text());
    });
  }
  for (const auto& [level, definition] : *LevelDefinitionDict)
    if (level > 1 && !LevelDefinitionDict->Has(level - 1))
      Log::Warning(
          Format("{0} has no row for level {1}; players who reach it stay there", TableName, level - 1));
}

}  // namespace tansy
