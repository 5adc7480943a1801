#pragma once

#include <cstdint>
#include <string>

#include "base/RunState.h"
#include "game/shell/rewards/MergeRewardItemPool.h"
#include "game/shell/tables/RowsById.h"

namespace tansy {

/// A segment of the spin wheel: a draw from a loot table, for a price. Unused by this game.
struct SpinWheelDefinition {
  std::string saveID;
  std::string pondID;
  int32_t weight = 0;
  int32_t cost = 0;
  /// Empty if there is no loot table `pondID`.
  MergeRewardItemPool itemPool;

  static void Init();

  static inline RunState<RowsById<SpinWheelDefinition>> DefinitionDict;
};

}  // namespace tansy
