#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/OrderedMap.h"
#include "base/RunState.h"
#include "game/shell/rewards/MergeRewardItem.h"

namespace tansy {

struct TableRow;

/// One player level, as the table "LevelAndReward" has it.
struct MergeLevelDefinition {
  int32_t level = 0;
  /// The experience that the level takes, and the total at which the player leaves it.
  int32_t CountExp = 0;
  int32_t AllExp = 0;
  /// Granted when the player leaves the level.
  std::vector<MergeRewardItem> levelRewardList;
  /// Orders that pay coins and orders that pay tools: all of them, or so many of each
  /// difficulty.
  int32_t order_coin_num = 0;
  std::vector<int32_t> coin_num_difficults;
  int32_t order_tool_num = 0;
  std::vector<int32_t> tool_num_difficults;

  void LoadBaseData(const TableRow& row);
  static void Init();

  static inline RunState<OrderedMap<int32_t, MergeLevelDefinition>> LevelDefinitionDict;
  /// The generator that may go into the container bag from that level on.
  static inline RunState<OrderedMap<int32_t, std::string>> LevelStoreItemDict;
};

}  // namespace tansy
