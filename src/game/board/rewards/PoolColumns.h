#pragma once

#include <functional>
#include <string>

#include "game/shell/tables/TableReader.h"

namespace tansy {

/// Reads the entries of a pool from a table row. The row has twelve pairs of columns: "Item_1" (or another
/// name, `column`) and "Chance_1", and so on. Calls `add` for each pair that has a chance. If the other cell
/// of the pair is empty, `value` has its default value.
template <class Value>
void ReadChances(const std::string& table, const TableRow& row, const std::string& column,
                 const std::function<void(const Value& value, int32_t chance)>& add) {
  for (int i = 1; i <= 12; ++i) {
    const std::string number = std::to_string(i);
    Value value{};
    int32_t chance = 0;
    bool hasChance = false;
    WithCell(table, row, column + number, [&](const TableCell& cell) { cell.Read(value); });
    WithCell(table, row, "Chance_" + number, [&](const TableCell& cell) { hasChance = cell.Read(chance); });
    if (hasChance) add(value, chance);
  }
}

}  // namespace tansy
