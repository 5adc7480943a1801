#pragma once

#include <cstdint>
#include <string>

#include "base/EnumNames.h"
#include "base/OrderedMap.h"
#include "base/RunState.h"

namespace tansy {

/// The kinds of achievements. Their names are part of saved keys.
enum class AchievementType : int32_t {
  none,
  area,
  getCoins,
  getDiamonds,
  costCoins,
  costDiamonds,
  costEnergy,
  unlockBubble,
  speedCharge,
  task,
  warehouse,
};
ENUM_NAMES(AchievementType, none, area, getCoins, getDiamonds, costCoins, costDiamonds, costEnergy,
           unlockBubble, speedCharge, task, warehouse)

/// The definitions of the achievements, from the table `AchievementReward`.
class AchievementConfig {
 public:
  static void Init();

  /// The achievements of one kind, by condition. The value is the achievement's id in the phone's games
  /// service. The key is the condition: for the kind `area`, the id of the area that must be finished; for
  /// all others, a number that the player's counter must exceed.
  using Thresholds = OrderedMap<std::string, std::string>;
  static inline RunState<OrderedMap<AchievementType, Thresholds>> Data;
};

}  // namespace tansy
