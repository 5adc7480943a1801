#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/DateTime.h"
#include "base/EnumNames.h"
#include "base/OrderedMap.h"

namespace tansy {

/// What the tables say of a dress-up event.
class DressUpActiveDefinition {
 public:
  enum class DressUpActiveType : int32_t { none, christmas };

  /// An offer that may open between the two moments.
  struct Gift {
    std::string GiftID;
    DateTime OpenminTime, OpenmaxTime;
  };

  struct DressUpActive {
    std::string ID;
    DressUpActiveType Type = DressUpActiveType::none;
    /// The event can't open before this story task is done.
    std::string UnlockTaskID;
    DateTime OpenTime, CloseTime;
    std::string Title, Description;
    /// So many tasks are one round of rewards.
    int32_t CountRate = 0;
    /// Rewards by the decorations that the player owns, and by the tasks of a round.
    OrderedMap<int32_t, std::string> ExchangeRateReward, TaskRateReward;
    std::vector<Gift> gifts;
  };
};

ENUM_NAMES(DressUpActiveDefinition::DressUpActiveType, none, christmas)

/// A decoration in the shop of the event.
struct DressUpActiveShopItem {
  /// The decorations of one area are sold before those of the next.
  std::string AreaId;
  std::string PrefabName;
  std::string key_Name;
  int32_t Cost = 100;
};

}  // namespace tansy
