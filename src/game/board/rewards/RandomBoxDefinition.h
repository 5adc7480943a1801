#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/OrderedMap.h"
#include "base/RunState.h"
#include "game/shell/rewards/MergeRewardItemPool.h"

namespace tansy {

/// What a random box can hold once the player has got to a level, as the table
/// "MergeRandomBox" has it. The game has no such box: nothing reads the table at the start.
struct RandomBoxDefinition {
  std::string id;
  std::string AssociateBox;
  int32_t OpenCheckpoint = 0;
  MergeRewardItemPool Reward;

  static void Init();

  /// By the box, in the order of the rows.
  static inline RunState<OrderedMap<std::string, std::vector<RandomBoxDefinition>>> DefinitionsDict;
};

}  // namespace tansy
