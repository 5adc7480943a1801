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

  /// A joker stands for any card of the season; only a golden one also for the golden cards.
  bool IsJokeyCard(const std::string& cardName) const { return cardName == "Joker_Card"; }
  bool IsGoldJokeyCard(const std::string& cardName) const { return cardName == "Joker_GoldenCard"; }
  /// There is no album yet, and no season in which it would count.
  void AddCardByNameAndCount(const std::string& /*cardName*/, int32_t /*count*/) {}
};

}  // namespace tansy
