/*
 * Reads the random orders from their table and groups them by player level, so that
 * `TaskOrderSystem` can draw from the rows of one level.
 */
#include "game/orders/customers/RandomOrderDefinition.h"

#include "game/board/rewards/RewardCells.h"

namespace tansy {

void RandomOrderDefinition::LoadBaseData(const TableRow& row) {
  using Order = RandomOrderDefinition;
  static const TableColumns<Order> columns = {
      {"Uid", &Order::id},
      {"Price", &Order::needItems, Cells::Rewards},
      {"Lv", &Order::level},
      {"Reward", &Order::rewardItem, Cells::Reward},
      {"Type",
       [](Order& order, const TableCell& cell) {
         // A cell that can't be read as a number leaves the default type.
         if (int32_t type = 0; cell.Read(type)) order.taskOrderType = static_cast<TaskOrderType>(type);
       }},
      {"Order_difficult", &Order::difficulty},
      {"Weight", &Order::weight},
  };
  ReadRow(*this, configName, row, columns);
}

void RandomOrderDefinition::Init() {
  TotalDefinitionDict->Fill(configName, ReadTable<RandomOrderDefinition>(configName),
                            &RandomOrderDefinition::id);
  // Without this, a second `Init` would list each order twice.
  orderListByLevelDic->Clear();
  for (const auto& [id, order] : *TotalDefinitionDict) (*orderListByLevelDic)[order->level].push_back(order);
}

}  // namespace tansy
