#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/OrderedMap.h"
#include "base/RunState.h"
#include "game/shell/rewards/MergeRewardItem.h"

namespace tansy {

struct TableRow;

/// A player level, read from a row of the table "LevelAndReward".
struct MergeLevelDefinition {
  int32_t level = 0;
  /// Experience that the player has to gain within the level.
  int32_t CountExp = 0;
  /// Total experience with which the player can leave the level.
  int32_t AllExp = 0;
  /// Rewards that the player gets when they leave the level.
  std::vector<MergeRewardItem> levelRewardList;
  /// Number of orders that pay coins, if the table has a single number for all difficulties.
  int32_t order_coin_num = 0;
  /// Number of orders that pay coins for each difficulty, if the table has a list.
  std::vector<int32_t> coin_num_difficults;
  /// Number of orders that pay tools, if the table has a single number for all difficulties.
  int32_t order_tool_num = 0;
  /// Number of orders that pay tools for each difficulty, if the table has a list.
  std::vector<int32_t> tool_num_difficults;

  void LoadBaseData(const TableRow& row);
  static void Init();

  static inline RunState<OrderedMap<int32_t, MergeLevelDefinition>> LevelDefinitionDict;
  /// Generators by the player level from which the container bag accepts them.
  static inline RunState<OrderedMap<int32_t, std::string>> LevelStoreItemDict;
};

}  // namespace tansy
