#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "base/EnumNames.h"
#include "base/OrderedMap.h"
#include "base/RunState.h"
#include "game/shell/rewards/MergeRewardItemPool.h"
#include "game/shell/tables/RowsById.h"

namespace tansy {

enum class CurrencyID;

/// A row of the table "MergeShopNormal".
class ShopPackDefinition {
 public:
  enum class ShopTag : int32_t { personal, daily, discount, boxpack, dungeon1Func, mainLineTask, hotSell };

  std::string SaveID;
  std::string PrefabName;
  CurrencyID currencyID{};
  int32_t Cost = 0;
  int32_t CostIncrement = 0;
  ShopTag shopTag = ShopTag::personal;
  int32_t purchaseLimit = 0;
  int32_t order = 0;
  /// What the shelf begins with; both are the same.
  std::string Initialization, initItemName;
  std::string ShopType;
  /// The loot table that the item is drawn from.
  std::string pondID;
  int32_t refreshTime = 0;
  /// What that table gives; none when there is no such table.
  std::shared_ptr<const MergeRewardItemPool> itemPool;

  bool IsRandomPool() const { return !pondID.empty(); }

  /// The boards are made anew afterwards.
  static void Init();

  using PackRef = std::shared_ptr<const ShopPackDefinition>;
  /// All, in the order of the table.
  static inline RunState<std::vector<PackRef>> Definitions;
  static inline RunState<RowsById<ShopPackDefinition>> DefinitionMap;
  /// By `order`.
  static inline RunState<OrderedMap<ShopTag, std::vector<PackRef>>> ShopDefinitionDict;
};

ENUM_NAMES(ShopPackDefinition::ShopTag, personal, daily, discount, boxpack, dungeon1Func, mainLineTask,
           hotSell)

}  // namespace tansy
