#pragma once

#include <functional>
#include <string>

#include "game/shell/tables/TableReader.h"

namespace tansy {

/// Twelve pairs of columns hold what a pool can give: "Item_1" with "Chance_1" and so on.
/// Calls `add` for each pair that has a chance, with an empty value when the other cell is
/// missing.
void ReadChances(const std::string& table, const TableRow& row, const std::string& column,
                 const std::function<void(const std::string& value, int32_t chance)>& add);

}  // namespace tansy
