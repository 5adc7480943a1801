#pragma once

#include <algorithm>
#include <cstdint>

#include "base/OrderedMap.h"

namespace tansy {

/// Returns the orders for the player level `level`. If there are none, returns those of the nearest lower
/// level that has any; nullptr if no lower level has any.
template <class Orders>
const Orders* OrdersOfLevel(const OrderedMap<int32_t, Orders>& byLevel, int32_t level) {
  int32_t nearest = 0;
  for (const auto& [rowLevel, orders] : byLevel)
    if (rowLevel <= level) nearest = std::max(nearest, rowLevel);
  return byLevel.Find(nearest);
}

}  // namespace tansy
