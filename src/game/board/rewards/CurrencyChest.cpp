/*
 * Loads pools of counts from a table: each row becomes a chest whose pool collects the row's
 * counts with their chances, and the finished list fills `randomNumDic`.
 */
#include "game/board/rewards/CurrencyChest.h"

#include "game/board/rewards/PoolColumns.h"

namespace tansy {

void CurrencyChest::Init() {
  static const std::string name = "Currency_Chest";
  static const TableColumns<CurrencyChest> columns = {{"Currency_Chest_Name", &CurrencyChest::id}};

  std::vector<CurrencyChest> chests;
  for (const TableRow& row : RowsOf(name)) {
    CurrencyChest chest;
    ReadRow(chest, name, row, columns);
    // Has to follow `ReadRow`, which sets the id.
    chest.pool.poolID = chest.id;
    ReadChances<int32_t>(name, row, "Num_", [&](int32_t count, int32_t chance) {
      chest.pool.TryAddMergeRewardItem({{"", count, ""}, chance});
    });
    chests.push_back(std::move(chest));
  }
  randomNumDic->Fill(name, std::move(chests), &CurrencyChest::id);
}

}  // namespace tansy
