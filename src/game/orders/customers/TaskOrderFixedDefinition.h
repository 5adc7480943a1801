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

/// An order that comes when its condition is met, read from the table "order".
struct TaskOrderFixedDefinition {
  std::string id;
  std::vector<MergeRewardItem> needItems;
  /// If the name is "calc", the order pays coins according to the needed items.
  MergeRewardItem rewardItem;
  std::string conditionsName1;
  std::string conditionsTarget1;

  /// Whether the order can come repeatedly. All others come once.
  bool ComesAgain() const { return ComesAgain(id); }
  static bool ComesAgain(const std::string& id) { return id.starts_with("order_auto_"); }
  /// Whether the order comes because the player has a certain item.
  bool IsForAThing() const { return conditionsName1 == "Object"; }

  static constexpr const char* configName = "order";
  static void Init();
  void LoadBaseData(const TableRow& row);

  static inline RunState<RowsById<TaskOrderFixedDefinition>> TotalDefinitionDict;
  /// Items that can bring new orders when the player gets them.
  static inline RunState<std::vector<std::string>> addOrderByNewItemList;
};

}  // namespace tansy
