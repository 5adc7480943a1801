#pragma once

#include <string>

#include "base/OrderedMap.h"
#include "base/RunState.h"
#include "game/board/rewards/MergeRewardItemPool.h"

namespace tansy {

/// A pool that rewards and generators draw from by its name.
struct LootTable {
  std::string id;
  MergeRewardItemPool pool;

  static void Init();

  static inline RunState<OrderedMap<std::string, LootTable>> LootTableDic;
};

}  // namespace tansy
