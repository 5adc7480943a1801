/*
 * Turns each row of the table "LootTable" into a weighted pool and stores the pools under their
 * ids, where reward draws look up names that begin with "Loot_".
 */
#include "game/board/rewards/LootTable.h"

#include "game/board/rewards/PoolColumns.h"

namespace tansy {

void LootTable::Init() {
  static const std::string name = "LootTable";
  static const TableColumns<LootTable> columns = {{"Loot_Table_Name", &LootTable::id}};

  std::vector<LootTable> tables;
  for (const TableRow& row : RowsOf(name)) {
    LootTable table;
    ReadRow(table, name, row, columns);
    table.pool.poolID = table.id;
    ReadChances<std::string>(name, row, "Item_", [&](const std::string& item, int32_t chance) {
      // An entry without an item name is left out, so its chance doesn't count towards the pool's
      // total weight.
      if (!item.empty()) table.pool.TryAddMergeRewardItem({{item, 1, ""}, chance});
    });
    tables.push_back(std::move(table));
  }
  LootTableDic->Fill(name, std::move(tables), &LootTable::id);
}

}  // namespace tansy
