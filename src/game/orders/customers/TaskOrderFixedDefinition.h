#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "base/RunState.h"
#include "game/shell/rewards/MergeRewardItem.h"
#include "game/shell/tables/RowsById.h"

namespace tansy {

struct TableRow;

/// An order that a customer brings as soon as its condition is met, read from the table "order".
struct TaskOrderFixedDefinition {
  std::string id;
  std::vector<MergeRewardItem> needItems;
  /// The reward for the order. If the order's condition is an item, the name "calc" stands for coins: as many
  /// as the needed items are worth.
  MergeRewardItem rewardItem;
  std::string conditionsName1;
  std::string conditionsTarget1;

  /// Whether the order can come again after the player has finished it. All other orders of this table come
  /// only once.
  static bool ComesAgain(const std::string& id) { return id.starts_with("order_auto_"); }
  /// Whether the order's condition is that the player has a certain item.
  bool IsForAThing() const { return conditionsName1 == "Object"; }

  static constexpr const char* configName = "order";
  static void Init();
  void LoadBaseData(const TableRow& row);

  static inline RunState<RowsById<TaskOrderFixedDefinition>> TotalDefinitionDict;
  /// Names of all items that can bring a new order when the player gets them.
  static inline RunState<std::vector<std::string>> addOrderByNewItemList;
};

}  // namespace tansy
