/*
 * Collects the numbered value and chance columns of a table row, for pools whose values are text.
 */
#include "game/board/rewards/PoolColumns.h"

namespace tansy {

void ReadChances(const std::string& table, const TableRow& row, const std::string& column,
                 const std::function<void(const std::string& value, int32_t chance)>& add) {
  for (int i = 1; i <= 12; ++i) {
    const std::string number = std::to_string(i);
    int32_t chance = 0;
    bool hasChance = false;
    WithCell(table, row, "Chance_" + number, [&](const TableCell& cell) { hasChance = cell.Read(chance); });
    // Skips only this number, so a row with "Chance_1" and "Chance_3" but no "Chance_2" still
    // yields both entries.
    if (!hasChance) continue;
    std::string value;
    WithCell(table, row, column + number, [&](const TableCell& cell) { cell.Read(value); });
    add(value, chance);
  }
}

}  // namespace tansy
