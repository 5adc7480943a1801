#pragma once

#include <cstdint>
#include <string>

#include "base/RunState.h"
#include "game/shell/rewards/MergeRewardItemPool.h"
#include "game/shell/tables/RowsById.h"

namespace tansy {

/// A segment of the spin wheel: a price, and the loot table from which the reward is drawn.
/// Unused by this game.
struct SpinWheelDefinition {
  std::string saveID;
  std::string pondID;
  int32_t weight = 0;
  int32_t cost = 0;
  /// The rewards of the loot table `pondID`; empty if there is no such table.
  MergeRewardItemPool itemPool;

  static void Init();

  static inline RunState<RowsById<SpinWheelDefinition>> DefinitionDict;
};

}  // namespace tansy
