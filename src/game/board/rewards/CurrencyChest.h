#pragma once

#include <string>

#include "base/RunState.h"
#include "game/shell/rewards/MergeRewardItemPool.h"
#include "game/shell/tables/RowsById.h"

namespace tansy {

/// A pool of numbers from which the count of a reward is chosen at random. `MergeRewardItem::randomNum`
/// contains the id of the pool. The entries of the pool have a count but no name.
struct CurrencyChest {
  std::string id;
  MergeRewardItemPool pool;

  static void Init();

  static inline RunState<RowsById<CurrencyChest>> randomNumDic;
};

}  // namespace tansy
