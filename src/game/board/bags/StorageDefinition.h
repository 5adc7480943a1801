#pragma once

#include <cstdint>

#include "base/OrderedMap.h"
#include "base/RunState.h"

namespace tansy {

/// The prices of slots in the storage bag. The first `FreeGridNum` slots are free.
class StorageDefinition {
 public:
  static constexpr int32_t FreeGridNum = 5;

  /// Called once, while the tables are loaded.
  static void Init();

  /// The highest number of slots; 0 before `Init`.
  static inline RunState<int32_t> MaxGridNum;
  /// Returns the highest number of slots, even before `Init`.
  static int32_t MostGrids();
  /// Prices in gems, by the number of the slot.
  static const OrderedMap<int32_t, int32_t> TotalDefinitionsDict;
};

}  // namespace tansy
