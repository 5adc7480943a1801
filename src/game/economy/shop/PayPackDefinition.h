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

/// A pack that is granted as soon as the player taps its button, such as gems in the shop, daily packages and
/// gifts.
class PayPackDefinition : public Osprey::Purchase::BillingDataBase {
 public:
  using PackRef = std::shared_ptr<PayPackDefinition>;

  std::vector<MergeRewardItem> RewardItems;
  /// Template of an icon that replaces the icons of the rewards. If it is empty, each reward shows its own
  /// icon.
  std::string iconPrefab;
  std::string discountKey;
  /// Unix seconds at which the offer ends; 0 for never.
  int64_t refreshTime = 0;
  std::string sameKind;
  /// Days until the pack can be taken again; 0 if it can be taken at any time.
  int32_t Days = 0;

  /// Reads the table "MergeShopPayConfig".
  static void Init();
  /// Creates a pack that isn't in the table. It is added to `DefinitionMap` unless that has a pack of the
  /// same name.
  static PackRef Create(PayPackDefinition pack);
  /// Creates a pack from its name and its rewards.
  static PackRef Create(std::string saveId, std::vector<MergeRewardItem> rewards);

  /// The packs of the table. Unused by this game.
  static inline RunState<std::vector<PackRef>> Definitions;
  /// All packs by `SaveID`: those of the table, then those created later. Callers share the packs, so a
  /// change to a pack is visible to all of them.
  static inline RunState<OrderedMap<std::string, PackRef>> DefinitionMap;

  MEMBERS(PayPackDefinition, SaveID, Cost, RewardItems, iconPrefab, discountKey, refreshTime, sameKind)
};

}  // namespace tansy
