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

/// A row of the table "MergeShopNormal". In this game, the table has no rows.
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
  // Both fields contain the value of the column "Initialization": the name of the first item that the shelf
  // offers.
  std::string Initialization, initItemName;
  std::string ShopType;
  /// Name of the loot table from which the item is selected at random; empty if the item is fixed.
  std::string pondID;
  int32_t refreshTime = 0;
  /// The rewards of the loot table `pondID`; nullptr if there is no such table.
  std::shared_ptr<const MergeRewardItemPool> itemPool;

  bool IsRandomPool() const { return !pondID.empty(); }

  /// Reads the table. Also creates all boards again, by calling `MergeLevelManager::InitManager`.
  static void Init();

  using PackRef = std::shared_ptr<const ShopPackDefinition>;
  /// All rows in the order of the table. Unused by this game.
  static inline RunState<std::vector<PackRef>> Definitions;
  static inline RunState<RowsById<ShopPackDefinition>> DefinitionMap;
  /// The rows grouped by their `shopTag`, and sorted by `order`. Unused by this game.
  static inline RunState<OrderedMap<ShopTag, std::vector<PackRef>>> ShopDefinitionDict;
};

ENUM_NAMES(ShopPackDefinition::ShopTag, personal, daily, discount, boxpack, dungeon1Func, mainLineTask,
           hotSell)

}  // namespace tansy
