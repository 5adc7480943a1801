#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "base/OrderedMap.h"
#include "sdk/online/activities/ActivitySystem.h"
#include "toolkit/utils/SceneSingleton.h"

namespace tansy {

/// A card, or a pack of cards.
struct CollectCardDefinition {
  std::string cardName;
  /// Shown as stars.
  int32_t rarity = 0;
  /// How many cards a pack gives.
  int32_t createCount = 0;
};

/// The season of the card collection.
class CollectCardSystem : public Singleton<CollectCardSystem> {
 public:
  /// `Success` while a season runs.
  ActivityModuleState collectActivityState = ActivityModuleState::None;
  /// By name, which is also that of the pack's item. Filled while a season runs.
  OrderedMap<std::string, std::shared_ptr<const CollectCardDefinition>> cardPackageDic;
};

}  // namespace tansy
