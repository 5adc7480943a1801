#pragma once

#include <cstdint>

#include "base/OrderedMap.h"
#include "base/RunState.h"

namespace tansy {

/// The prices at which the player can buy more slots for the storage bag. The first `FreeGridNum` slots are
/// free.
class StorageDefinition {
 public:
  static constexpr int32_t FreeGridNum = 5;

  /// Sets `MaxGridNum`. Called once, while the game loads its tables.
  static void Init();

  /// The most slots that the storage bag can have without the gold pass; 0 before `Init` is called.
  static inline RunState<int32_t> MaxGridNum;
  /// Returns the most slots that the storage bag can have without the gold pass. Also works before `Init` is
  /// called.
  static int32_t MostGrids();
  /// Price of each slot in gems. The key is the slot's number, from 1.
  static const OrderedMap<int32_t, int32_t> TotalDefinitionsDict;
};

}  // namespace tansy
