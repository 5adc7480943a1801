#include "game/orders/customers/TimedOrderDefinition.h"

#include "game/board/rewards/RewardCells.h"

namespace tansy {

void TimedOrderDefinition::Init() {
  using Order = TimedOrderDefinition;
  static const TableColumns<Order> columns = {
      {"Uid", &Order::id},
      {"Price", &Order::needItems, Cells::Rewards},
      {"Lv", &Order::level},
      {"Reward", &Order::rewardItems, Cells::Rewards},
      {"Order_duration", &Order::duration},
      {"weight", &Order::weight},
  };

  TotalTimedOrderDict->Fill("TimedOrder", ReadTable("TimedOrder", columns), &Order::id);
  TimedOrderListByLevelDic->Clear();
  for (const auto& [id, order] : *TotalTimedOrderDict)
    (*TimedOrderListByLevelDic)[order->level].push_back(order);
}

}  // namespace tansy
