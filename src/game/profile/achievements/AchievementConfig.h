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

/// The table `AchievementReward`.
class AchievementConfig {
 public:
  static void Init();

  /// The achievements of one kind. The key is the id of an area to finish, or a count to exceed. The value is
  /// the achievement's id in the phone's games service.
  using Thresholds = OrderedMap<std::string, std::string>;
  static inline RunState<OrderedMap<AchievementType, Thresholds>> Data;
};

}  // namespace tansy
