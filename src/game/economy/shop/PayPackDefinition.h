#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "base/OrderedMap.h"
#include "base/RunState.h"
#include "game/board/rewards/MergeRewardItem.h"
#include "sdk/foundation/util/BillingData.h"

namespace tansy {

/// A pack that a tap on its button grants at once: gems in the shop, daily offers, gifts.
class PayPackDefinition : public Osprey::Purchase::BillingDataBase {
 public:
  std::vector<MergeRewardItem> RewardItems;
  /// Shown in place of the icons of the rewards.
  std::string iconPrefab;
  std::string discountKey;
  /// Unix seconds at which the offer ends; 0 for never.
  int64_t refreshTime = 0;
  std::string sameKind;

  static void Init();

  using PackRef = std::shared_ptr<PayPackDefinition>;
  /// Those of the table, then by name with everything that was offered since.
  static inline RunState<std::vector<PackRef>> Definitions;
  static inline RunState<OrderedMap<std::string, PackRef>> DefinitionMap;
};

}  // namespace tansy
