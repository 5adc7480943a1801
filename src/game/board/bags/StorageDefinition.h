#pragma once

#include <cstdint>

#include "base/OrderedMap.h"
#include "base/RunState.h"

namespace tansy {

/// What the slots of the storage bag cost. The first ones are free.
class StorageDefinition {
 public:
  static constexpr int32_t FreeGridNum = 5;

  /// Once, among the tables.
  static void Init();

  /// The highest slot that can be opened; 0 before `Init`.
  static inline RunState<int32_t> MaxGridNum;
  /// The same at any time.
  static int32_t MostGrids();
  /// In gems, by the number of the slot.
  static const OrderedMap<int32_t, int32_t> TotalDefinitionsDict;
};

}  // namespace tansy
