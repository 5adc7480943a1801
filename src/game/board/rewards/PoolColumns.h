#pragma once

#include <functional>
#include <string>

#include "game/shell/tables/TableReader.h"

namespace tansy {

/// Reads the entries of a pool from a table row, and calls `add` for each entry that has a chance. The first
/// entry is in the columns "Item_1" and "Chance_1", the last in "Item_12" and "Chance_12". `column` is the
/// name of the value columns without the number, such as "Item_". If the value is missing, `add` gets a
/// default value.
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
