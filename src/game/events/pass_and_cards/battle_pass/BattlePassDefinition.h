#pragma once

#include <cstdint>
#include <map>
#include <string>

#include "base/OrderedMap.h"
#include "base/RunState.h"
#include "game/shell/rewards/MergeRewardItem.h"

namespace tansy {

/// One stage of the battle pass. Its rewards can be other ones in some months.
struct BattlePassDefinition {
  int32_t stage = 0;
  /// What the stage takes, and the score at which it is reached.
  int32_t indexExp = 0;
  int32_t allExp = 0;
  MergeRewardItem freeReward_def;
  std::map<int32_t, MergeRewardItem> freeReward_month;
  MergeRewardItem vipReward_def;
  std::map<int32_t, MergeRewardItem> vipReward_month;

  static void Init();

  static inline RunState<OrderedMap<int32_t, BattlePassDefinition>> DefinitionsDict;
  static inline RunState<int32_t> maxStage;
  static inline RunState<int32_t> maxExperience;
};

}  // namespace tansy
