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

/// A special order that a customer brings during an order rush, which is a limited time once a day. The
/// player has to finish it before the rush ends.
struct TimedOrderDefinition {
  std::string id;
  std::vector<MergeRewardItem> needItems;
  int32_t level = 0;
  std::vector<MergeRewardItem> rewardItems;
  /// Duration of the order rush in seconds. The player has to finish the order within this time.
  int32_t duration = 0;
  int32_t weight = 0;

  static constexpr const char* configName = "TimedOrder";
  static void Init();
  void LoadBaseData(const TableRow& row);

  using OrderRef = std::shared_ptr<const TimedOrderDefinition>;
  static inline RunState<RowsById<TimedOrderDefinition>> TotalTimedOrderDict;
  /// The orders for each player level.
  static inline RunState<OrderedMap<int32_t, std::vector<OrderRef>>> TimedOrderListByLevelDic;
};

}  // namespace tansy
