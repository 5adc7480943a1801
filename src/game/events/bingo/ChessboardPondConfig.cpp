/*
 * Reads the cells of the bingo card from a table, one per row, and appends each to the list of its
 * variant and round, after emptying the lists so that a second run doesn't double them.
 */
#include "game/events/bingo/ChessboardPondConfig.h"

#include "game/board/rewards/LootTable.h"
#include "game/shell/tables/TableReader.h"

namespace tansy {

namespace {

constexpr const char* PondTable = "ChessboardGame";

}  // namespace

void ChessboardPondConfig::LoadBaseData(const TableRow& row) {
  using Pond = ChessboardPondConfig;
  static const TableColumns<Pond> columns = {
      {"ID", &Pond::ID},
      {"Type", &Pond::OpenType},
      {"Round", &Pond::Round},
      {"LocationPond",
       [](Pond& pond, const TableCell& cell) {
         // The pointer shares ownership of the loot table but points at the pool inside it, so the
         // pool lives at least as long as the cell.
         if (const auto table = LootTable::LootTableDic->Get(cell.Text()))
           pond.itemPool = std::shared_ptr<const MergeRewardItemPool>(table, &table->pool);
         else if (!cell.Text().empty())
           cell.Reject("loot table");
       }},
  };
  ReadRow(*this, PondTable, row, columns);
}

void ChessboardPondConfig::Init() {
  const std::pair<const char*, Rounds&> variants[] = {
      {"batterpass", *battlepassDict}, {"general", *generalDict}, {"exchange", *exchangeDict}};
  for (const auto& [name, rounds] : variants) rounds.Clear();
  for (const TableRow& row : RowsOf(PondTable, TableForm::Sheet)) {
    ChessboardPondConfig pond;
    pond.LoadBaseData(row);
    // A row of another type matches no list and is dropped.
    for (const auto& [name, rounds] : variants)
      if (pond.OpenType == name) rounds[pond.Round].push_back(pond);
  }
}

}  // namespace tansy
