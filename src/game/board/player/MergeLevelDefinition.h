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
  /// The experience that the level takes, and the total experience with which the player leaves it.
  int32_t CountExp = 0;
  int32_t AllExp = 0;
  /// Granted when the player leaves the level.
  std::vector<MergeRewardItem> levelRewardList;
  /// Number of orders that pay coins and of orders that pay tools: either one number, or a list with a number
  /// for each difficulty.
  int32_t order_coin_num = 0;
  std::vector<int32_t> coin_num_difficults;
  int32_t order_tool_num = 0;
  std::vector<int32_t> tool_num_difficults;

  void LoadBaseData(const TableRow& row);
  static void Init();

  static inline RunState<OrderedMap<int32_t, MergeLevelDefinition>> LevelDefinitionDict;
  /// By player level: the generator that can be put into the container bag from this level on.
  static inline RunState<OrderedMap<int32_t, std::string>> LevelStoreItemDict;
};

}  // namespace tansy
