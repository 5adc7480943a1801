#pragma once

#include <cstdint>
#include <string>

#include "base/EnumNames.h"
#include "base/OrderedMap.h"
#include "base/RunState.h"

namespace tansy {

/// What achievements are for. The names stand in saved keys.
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

/// The table of the achievements.
class AchievementConfig {
 public:
  static void Init();

  /// The achievements of a kind: the area or the count that is to be passed, and the number.
  using Thresholds = OrderedMap<std::string, std::string>;
  static inline RunState<OrderedMap<AchievementType, Thresholds>> Data;
};

}  // namespace tansy
