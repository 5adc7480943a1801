#include "game/board/player/MergeLevelDefinition.h"

#include "base/Numbers.h"
#include "game/board/rewards/RewardCells.h"

namespace tansy {

namespace {

/// "4" orders in all, or "2,1,0" of each difficulty.
void ReadOrders(const TableCell& cell, int32_t& number, std::vector<int32_t>& ofEachDifficulty) {
  const std::vector<std::string> parts = cell.Split(',');
  if (parts.size() == 1) {
    cell.Read(number);
  } else if (parts.size() == 3) {
    ofEachDifficulty.assign(3, 0);
    for (size_t i = 0; i < 3; ++i) TryParseInt32(parts[i], ofEachDifficulty[i]);
  } else {
    cell.Reject("number of orders, or three");
  }
}

}  // namespace

void MergeLevelDefinition::Init() {
  struct Row : MergeLevelDefinition {
    std::string store;
  };
  static const TableColumns<Row> columns = {
      {"Level", &Row::level},
      {"IntervalEXP", &Row::CountExp},
      {"SumEXP", &Row::AllExp},
      {"Reward1", &Row::levelRewardList, Cells::Rewards},
      {"Reward2", &Row::levelRewardList, Cells::Rewards},
      {"Reward3", &Row::levelRewardList, Cells::Rewards},
      {"order_coin_num",
       [](Row& row, const TableCell& cell) {
         ReadOrders(cell, row.order_coin_num, row.coin_num_difficults);
       }},
      {"order_tool_num",
       [](Row& row, const TableCell& cell) {
         ReadOrders(cell, row.order_tool_num, row.tool_num_difficults);
       }},
      {"store", &Row::store},
  };

  LevelDefinitionDict->Clear();
  LevelStoreItemDict->Clear();
  for (Row& row : ReadTable("LevelAndReward", columns)) {
    // Levels begin with 1; a row without a number has none.
    if (row.level < 1) continue;
    if (!row.store.empty()) LevelStoreItemDict->Set(row.level, std::move(row.store));
    LevelDefinitionDict->Set(row.level, std::move(row));
  }
}

}  // namespace tansy
