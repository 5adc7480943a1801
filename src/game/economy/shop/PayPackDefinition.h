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

/// A pack that is granted immediately when the player taps its button, such as gems in the shop, daily
/// packages and gifts.
class PayPackDefinition : public Osprey::Purchase::BillingDataBase {
 public:
  using PackRef = std::shared_ptr<PayPackDefinition>;

  std::vector<MergeRewardItem> RewardItems;
  /// Template of an icon that is shown instead of the icons of the rewards. If empty, each reward shows its
  /// own icon.
  std::string iconPrefab;
  std::string discountKey;
  /// End of the offer in Unix seconds; 0 for no end.
  int64_t refreshTime = 0;
  std::string sameKind;

  /// Reads the table "MergeShopPayConfig".
  static void Init();
  /// Creates a pack. Adds it to `DefinitionMap`, unless a pack with the same `SaveID` exists there.
  static PackRef Create(PayPackDefinition pack);
  /// Creates a pack from its `SaveID` and its rewards.
  static PackRef Create(std::string saveId, std::vector<MergeRewardItem> rewards);

  /// The packs of the table, in its order. Unused by this game.
  static inline RunState<std::vector<PackRef>> Definitions;
  /// All packs by `SaveID`: first those of the table, then packs that were created later. The packs are
  /// shared, so a change to a pack affects all callers.
  static inline RunState<OrderedMap<std::string, PackRef>> DefinitionMap;

  MEMBERS(PayPackDefinition, SaveID, Cost, RewardItems, iconPrefab, discountKey, refreshTime, sameKind)
};

}  // namespace tansy
