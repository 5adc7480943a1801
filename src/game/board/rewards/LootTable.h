#pragma once

#include <string>

#include "base/RunState.h"
#include "game/shell/rewards/MergeRewardItemPool.h"
#include "game/shell/tables/RowsById.h"

namespace tansy {

/// A pool of items from which one is chosen at random. Rewards and generators refer to the pool by its id,
/// which begins with "Loot_".
struct LootTable {
  std::string id;
  MergeRewardItemPool pool;

  static void Init();

  static inline RunState<RowsById<LootTable>> LootTableDic;
};

}  // namespace tansy
