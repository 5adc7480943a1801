#pragma once

#include <string>

#include "base/RunState.h"
#include "game/shell/rewards/MergeRewardItemPool.h"
#include "game/shell/tables/RowsById.h"

namespace tansy {

/// A pool of items. Rewards and generators refer to it by its id, "Loot_...".
struct LootTable {
  std::string id;
  MergeRewardItemPool pool;

  static void Init();

  static inline RunState<RowsById<LootTable>> LootTableDic;
};

}  // namespace tansy
