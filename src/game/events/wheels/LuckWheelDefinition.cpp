/*
 * Rebuilds `LuckWheelList` from the sheet "LuckWheel", with one entry for each row that has an ID
 * and up to four reward pools in each entry.
 */
#include "game/events/wheels/LuckWheelDefinition.h"

#include <array>

#include "game/shell/tables/TableReader.h"

namespace tansy {

void LuckWheelDefinition::Init() {
  using Stage = LuckWheelDefinition;
  static const std::string table = "LuckWheel";
  static const TableColumns<Stage> columns = {{"ID", &Stage::ID},
                                              {"Round", &Stage::Round},
                                              {"Continue_Cost", &Stage::Continue_Cost},
                                              {"NextGame_Cost", &Stage::NextGame_Cost}};
  // Without this, a second `Init` would append the rows again.
  LuckWheelList->clear();
  for (const TableRow& row : RowsOf(table, TableForm::Sheet)) {
    if (row.cells["ID"].isNull()) continue;
    Stage stage;
    ReadRow(stage, table, row, columns);
    for (const char* const number : {"1", "2", "3", "4"}) {
      LuckWheelPoolWidget pool;
      int cells = 0;
      const auto read = [&](const char* column, int32_t& value) {
        WithCell(table, row, std::string(column) + number, [&](const TableCell& cell) {
          ++cells;
          cell.Read(value);
        });
      };
      read("Reward", pool.pool);
      read("Weight", pool.weight);
      // A pool needs both its reward and its weight. If "Weight2" is missing, `cells` is 1 and the
      // pool is dropped; the third then moves up, so an index in `LuckWheelPools` doesn't tell the
      // column's number.
      if (cells == 2) stage.LuckWheelPools.push_back(pool);
    }
    LuckWheelList->push_back(std::move(stage));
  }
}

}  // namespace tansy
