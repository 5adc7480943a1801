#pragma once

#include <cstdint>
#include <vector>

#include "base/OrderedMap.h"
#include "base/RunState.h"
#include "game/shell/rewards/MergeRewardItem.h"

namespace tansy {

/// The table of rewards for the ranks in `UIPanel_Ranking`. Unused by this game.
class LeaderBoardConfig {
 public:
  static void Init();

  /// Rewards by rank, from 1.
  static inline RunState<OrderedMap<int32_t, std::vector<MergeRewardItem>>> leaderBoardDic;
};

}  // namespace tansy
