#pragma once

#include <string>

#include "base/RunState.h"
#include "game/shell/rewards/MergeRewardItemPool.h"
#include "game/shell/tables/RowsById.h"

namespace tansy {

/// Counts to draw from, for rewards that leave theirs to chance. The entries have no names.
struct CurrencyChest {
  std::string id;
  MergeRewardItemPool pool;

  static void Init();

  static inline RunState<RowsById<CurrencyChest>> randomNumDic;
};

}  // namespace tansy
