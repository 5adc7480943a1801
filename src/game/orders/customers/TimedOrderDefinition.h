#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "base/OrderedMap.h"
#include "base/RunState.h"
#include "game/shell/rewards/MergeRewardItem.h"
#include "game/shell/tables/RowsById.h"

namespace tansy {

struct TableRow;

/// A special order, which has to be finished during the rush.
struct TimedOrderDefinition {
  std::string id;
  std::vector<MergeRewardItem> needItems;
  int32_t level = 0;
  std::vector<MergeRewardItem> rewardItems;
  /// Seconds that the player has to finish the order.
  int32_t duration = 0;
  int32_t weight = 0;

  static constexpr const char* configName = "TimedOrder";
  static void Init();
  void LoadBaseData(const TableRow& row);

  using OrderRef = std::shared_ptr<const TimedOrderDefinition>;
  /// Returns the orders for `level`. If it has none, returns those of the nearest lower level that has any,
  /// or nullptr.
  static const std::vector<OrderRef>* OfLevel(int32_t level);

  static inline RunState<RowsById<TimedOrderDefinition>> TotalTimedOrderDict;
  static inline RunState<OrderedMap<int32_t, std::vector<OrderRef>>> TimedOrderListByLevelDic;
};

}  // namespace tansy
