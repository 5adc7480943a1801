#pragma once

#include <cstdint>
#include <vector>

#include "base/OrderedMap.h"
#include "base/RunState.h"
#include "game/shell/rewards/MergeRewardItem.h"

namespace tansy {

/// The rewards of each of the seven days of the sign-in calendar.
struct DailySignConfig {
  static constexpr const char* configName = "DailySign";

  /// Reads the table "DailySign", which doesn't ship. Unused while the event is switched off.
  static void Init();

  static inline RunState<OrderedMap<int32_t, std::vector<MergeRewardItem>>> dailySignDict;
};

}  // namespace tansy
