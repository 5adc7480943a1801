#pragma once

#include <cstdint>
#include <vector>

#include "base/OrderedMap.h"
#include "base/RunState.h"
#include "game/shell/rewards/MergeRewardItem.h"

namespace tansy {

/// What each of the seven days of the calendar gives. The table doesn't ship, and nothing reads it at
/// the start.
struct DailySignConfig {
  static constexpr const char* configName = "DailySign";

  static void Init();

  static inline RunState<OrderedMap<int32_t, std::vector<MergeRewardItem>>> dailySignDict;
};

}  // namespace tansy
