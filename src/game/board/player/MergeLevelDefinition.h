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
  /// Experience that the player has to gain within this level to reach the next one.
  int32_t CountExp = 0;
  /// Total experience, from level 1 on, with which the player reaches the next level.
  int32_t AllExp = 0;
  /// Rewards that the player gets when they go on from this level to the next one.
  std::vector<MergeRewardItem> levelRewardList;
  /// How many orders with a reward in coins are open at a time. Only used if `coin_num_difficults` is empty.
  int32_t order_coin_num = 0;
  /// How many orders that pay coins a player of this level has at a time: a number for each of the
  /// difficulties 0, 1 and 2 of `RandomOrderDefinition`.
  std::vector<int32_t> coin_num_difficults;
  /// How many orders that pay items a player of this level has at a time. Only used if `tool_num_difficults`
  /// is empty.
  int32_t order_tool_num = 0;
  /// How many orders that pay items a player of this level has at a time: a number for each of the
  /// difficulties 0, 1 and 2 of `RandomOrderDefinition`.
  std::vector<int32_t> tool_num_difficults;

  void LoadBaseData(const TableRow& row);
  static void Init();

  static inline RunState<OrderedMap<int32_t, MergeLevelDefinition>> LevelDefinitionDict;
  /// Names of the generators that the container bag accepts. The key is the player level from which it
  /// accepts them.
  static inline RunState<OrderedMap<int32_t, std::string>> LevelStoreItemDict;
};

}  // namespace tansy
