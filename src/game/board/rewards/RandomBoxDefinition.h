#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/OrderedMap.h"
#include "base/RunState.h"
#include "game/shell/rewards/MergeRewardItemPool.h"

namespace tansy {

/// A row of the table "MergeRandomBox": the rewards that a random box can contain. Unused by this game.
struct RandomBoxDefinition {
  std::string id;
  std::string AssociateBox;
  int32_t OpenCheckpoint = 0;
  MergeRewardItemPool Reward;

  static void Init();

  /// The rows for each box, by the name of the box. They have the same order as in the table.
  static inline RunState<OrderedMap<std::string, std::vector<RandomBoxDefinition>>> DefinitionsDict;
};

}  // namespace tansy
