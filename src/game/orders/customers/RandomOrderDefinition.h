#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "base/OrderedMap.h"
#include "base/RunState.h"
#include "game/orders/customers/TaskOrderType.h"
#include "game/shell/rewards/MergeRewardItem.h"
#include "game/shell/tables/RowsById.h"

namespace tansy {

struct TableRow;

/// An order that customers can bring at a certain player level, read from the table "RandomOrder".
struct RandomOrderDefinition {
  std::string id;
  std::vector<MergeRewardItem> needItems;
  int32_t level = 0;
  MergeRewardItem rewardItem;
  TaskOrderType taskOrderType = TaskOrderType::TaskCoins;
  int32_t difficulty = 0;
  int32_t weight = 0;

  static constexpr const char* configName = "RandomOrder";
  static void Init();
  void LoadBaseData(const TableRow& row);

  using OrderRef = std::shared_ptr<const RandomOrderDefinition>;
  static inline RunState<RowsById<RandomOrderDefinition>> TotalDefinitionDict;
  /// The orders for each player level.
  static inline RunState<OrderedMap<int32_t, std::vector<OrderRef>>> orderListByLevelDic;
};

}  // namespace tansy
