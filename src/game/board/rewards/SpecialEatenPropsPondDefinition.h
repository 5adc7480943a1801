#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/OrderedMap.h"
#include "base/RunState.h"

namespace tansy {

struct TableRow;

/// What items of the category swallowT eat: dishes are drawn until their cost is spent.
class SpecialEatenPropsPondDefinition {
 public:
  struct PoolStruct {
    std::vector<std::string> itemperfabName;
    /// Of the dish at the same place.
    std::vector<int32_t> cost;
    int32_t MaxCost = 0;
  };

  static void LoadDefinitions();
  static PoolStruct LoadPool(const TableRow& row);

  /// By the template name of the item that eats; the last row of a name counts.
  static inline RunState<OrderedMap<std::string, PoolStruct>> PoolDefinitionDict;
};

}  // namespace tansy
