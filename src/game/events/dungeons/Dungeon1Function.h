#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/RunState.h"

namespace tansy {

/// Settings of the exchange stand, which gives rewards for items on the main board. The stand belongs to the
/// side boards, the additional merge boards of the game.
struct Dungeon1Function {
  std::string SaveID;
  /// The ids of three loot tables. They contain the items that the stand asks for, the rewards for these
  /// items, and the reward for completing all entries.
  std::string NeedItemPondID, RewardItemPondID, RateRewardPondID;
  int32_t RewardNum = 0;
  int32_t purchaseLimit = 0;
  /// Seconds until the exchange stand gets new entries.
  int32_t refreshTime = 0;
  int32_t Rate = 0;

  /// Reads the table "Dungeon1Function", which doesn't ship. Unused by this game.
  static void Init();

  static inline RunState<std::vector<Dungeon1Function>> Definitions;
};

}  // namespace tansy
