#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "base/OrderedMap.h"
#include "base/RunState.h"
#include "game/shell/rewards/MergeRewardItem.h"
#include "sdk/foundation/util/BillingData.h"

namespace tansy {

/// A pack that a tap on its button grants at once: gems in the shop, daily offers, gifts.
class PayPackDefinition : public Osprey::Purchase::BillingDataBase {
 public:
  using PackRef = std::shared_ptr<PayPackDefinition>;

  std::vector<MergeRewardItem> RewardItems;
  /// Shown in place of the icons of the rewards.
  std::string iconPrefab;
  std::string discountKey;
  /// Unix seconds at which the offer ends; 0 for never.
  int64_t refreshTime = 0;
  std::string sameKind;
  /// Days until the pack comes back after it was taken; 0 if it can be taken at any time.
  int32_t Days = 0;

  /// Reads the table.
  static void Init();
  /// A pack that the table lacks. Others find it by its name, unless an earlier one has that.
  static PackRef Create(PayPackDefinition pack);
  /// The same from a name and what is in it.
  static PackRef Create(std::string saveId, std::vector<MergeRewardItem> rewards);

  /// Those of the table, then by name with everything that was offered since. Whoever holds a pack
  /// sees what others add to it.
  static inline RunState<std::vector<PackRef>> Definitions;
  static inline RunState<OrderedMap<std::string, PackRef>> DefinitionMap;

  MEMBERS(PayPackDefinition, SaveID, Cost, RewardItems, iconPrefab, discountKey, refreshTime, sameKind)
};

}  // namespace tansy
