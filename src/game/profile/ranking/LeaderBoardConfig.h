#pragma once

#include <cstdint>
#include <vector>

#include "base/OrderedMap.h"
#include "base/RunState.h"
#include "game/shell/rewards/MergeRewardItem.h"

namespace tansy {

/// What each rank of the ranking earns.
class LeaderBoardConfig {
 public:
  static void Init();

  /// By the rank, from 1.
  static inline RunState<OrderedMap<int32_t, std::vector<MergeRewardItem>>> leaderBoardDic;
};

}  // namespace tansy
