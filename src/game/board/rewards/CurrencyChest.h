#pragma once

#include <string>

#include "base/OrderedMap.h"
#include "base/RunState.h"
#include "game/board/rewards/MergeRewardItemPool.h"

namespace tansy {

/// Counts to draw from, for rewards that leave theirs to chance. The entries have no names.
struct CurrencyChest {
  std::string id;
  MergeRewardItemPool pool;

  static void Init();

  static inline RunState<OrderedMap<std::string, CurrencyChest>> randomNumDic;
};

}  // namespace tansy
