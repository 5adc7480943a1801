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

/// An order that comes when its condition holds.
struct TaskOrderFixedDefinition {
  std::string id;
  std::vector<MergeRewardItem> needItems;
  /// "calc" pays coins that go with what is needed.
  MergeRewardItem rewardItem;
  std::string conditionsName1;
  std::string conditionsTarget1;

  /// Again and again, while others come once.
  bool ComesAgain() const { return ComesAgain(id); }
  static bool ComesAgain(const std::string& id) { return id.starts_with("order_auto_"); }
  /// Somebody comes because of something that the player has.
  bool IsForAThing() const { return conditionsName1 == "Object"; }

  static constexpr const char* configName = "order";
  static void Init();
  /// From the row's cells.
  void LoadBaseData(const TableRow& row);

  static inline RunState<RowsById<TaskOrderFixedDefinition>> TotalDefinitionDict;
  /// New orders may come when one of these items does.
  static inline RunState<std::vector<std::string>> addOrderByNewItemList;
};

}  // namespace tansy
