#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/RunState.h"

namespace tansy {

/// What the exchange stand of the side boards draws from. None ships, and the stand is filled by
/// nobody, so nothing reads the table at the start.
struct Dungeon1Function {
  std::string SaveID;
  /// Loot tables: what is asked for, what is paid, and the reward of the whole.
  std::string NeedItemPondID, RewardItemPondID, RateRewardPondID;
  int32_t RewardNum = 0;
  int32_t purchaseLimit = 0;
  /// Seconds.
  int32_t refreshTime = 0;
  int32_t Rate = 0;

  static void Init();

  static inline RunState<std::vector<Dungeon1Function>> Definitions;
};

}  // namespace tansy
