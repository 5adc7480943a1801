#pragma once

#include <string>

#include "base/RunState.h"
#include "game/shell/rewards/MergeRewardItemPool.h"
#include "game/shell/tables/RowsById.h"

namespace tansy {

/// A pool that rewards and generators draw from by its name.
struct LootTable {
  std::string id;
  MergeRewardItemPool pool;

  static void Init();

  static inline RunState<RowsById<LootTable>> LootTableDic;
};

}  // namespace tansy
