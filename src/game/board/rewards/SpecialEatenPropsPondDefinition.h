#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/OrderedMap.h"
#include "base/RunState.h"

namespace tansy {

struct TableRow;

/// The dishes that an item of the category `swallowT` can want to eat. Each dish has a cost. The game chooses
/// dishes at random until their total cost is `MaxCost` or the next dish would exceed it.
class SpecialEatenPropsPondDefinition {
 public:
  struct PoolStruct {
    std::vector<std::string> itemperfabName;
    /// The cost of each dish in `itemperfabName`, in the same order.
    std::vector<int32_t> cost;
    int32_t MaxCost = 0;
  };

  static void LoadDefinitions();
  static PoolStruct LoadPool(const TableRow& row);

  /// The rows of the table "SpecialEatenPropsPond", by the template name of the item that eats. If the table
  /// has several rows for an item, the last one counts.
  static inline RunState<OrderedMap<std::string, PoolStruct>> PoolDefinitionDict;
};

}  // namespace tansy
