/*
 * Reads the table of special rush orders and makes them available by id and by player level.
 * `Init` fills the dictionary by id first, because the lists for the levels are built from its
 * entries.
 */
#include "game/orders/customers/TimedOrderDefinition.h"

#include "game/board/rewards/RewardCells.h"

namespace tansy {

void TimedOrderDefinition::LoadBaseData(const TableRow& row) {
  using Order = TimedOrderDefinition;
  static const TableColumns<Order> columns = {
      {"Uid", &Order::id},
      {"Price", &Order::needItems, Cells::Rewards},
      {"Lv", &Order::level},
      {"Reward", &Order::rewardItems, Cells::Rewards},
      {"Order_duration", &Order::duration},
      {"weight", &Order::weight},
  };
  ReadRow(*this, configName, row, columns);
}

void TimedOrderDefinition::Init() {
  TotalTimedOrderDict->Fill(configName, ReadTable<TimedOrderDefinition>(configName),
                            &TimedOrderDefinition::id);
  // Emptied first, so a second `Init` doesn't list the orders twice.
  TimedOrderListByLevelDic->Clear();
  for (const auto& [id, order] : *TotalTimedOrderDict)
    (*TimedOrderListByLevelDic)[order->level].push_back(order);
}

}  // namespace tansy
