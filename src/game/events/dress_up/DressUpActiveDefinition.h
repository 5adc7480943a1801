#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/DateTime.h"
#include "base/EnumNames.h"
#include "base/OrderedMap.h"

namespace tansy {

/// The definition of a dress-up event in the tables.
class DressUpActiveDefinition {
 public:
  enum class DressUpActiveType : int32_t { none, christmas };

  /// A gift pack that the event offers to the player. The offer can only start between `OpenminTime` and
  /// `OpenmaxTime`.
  struct Gift {
    std::string GiftID;
    DateTime OpenminTime, OpenmaxTime;
  };

  struct DressUpActive {
    std::string ID;
    DressUpActiveType Type = DressUpActiveType::none;
    /// The story task that must be done before the event can open.
    std::string UnlockTaskID;
    DateTime OpenTime, CloseTime;
    std::string Title, Description;
    /// The number of tasks after which the rewards in `TaskRateReward` start again from the first.
    int32_t CountRate = 0;
    /// `ExchangeRateReward`: rewards by the number of decorations that the player must own.
    /// `TaskRateReward`: rewards by the number of tasks that the player must complete. This count starts
    /// again from 0 after `CountRate` tasks.
    OrderedMap<int32_t, std::string> ExchangeRateReward, TaskRateReward;
    std::vector<Gift> gifts;
  };
};

ENUM_NAMES(DressUpActiveDefinition::DressUpActiveType, none, christmas)

/// A decoration in the shop of a dress-up event.
struct DressUpActiveShopItem {
  /// The area of the decoration. All decorations of an area have to be bought before those of the next area
  /// are for sale.
  std::string AreaId;
  std::string PrefabName;
  std::string key_Name;
  int32_t Cost = 100;
};

}  // namespace tansy
