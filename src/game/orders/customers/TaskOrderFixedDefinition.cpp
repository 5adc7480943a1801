#include "game/orders/customers/TaskOrderFixedDefinition.h"

#include "game/board/rewards/RewardCells.h"

namespace tansy {

void TaskOrderFixedDefinition::Init() {
  using Order = TaskOrderFixedDefinition;
  static const TableColumns<Order> columns = {
      {"Uid", &Order::id},
      {"Price", &Order::needItems, Cells::Rewards},
      {"Reward",
       [](Order& order, const TableCell& cell) {
         if (cell.Text() == "calc")
           order.rewardItem.name = cell.Text();
         else
           Cells::Reward(cell, order.rewardItem);
       }},
      {"Conditions_Name_1", &Order::conditionsName1},
      {"Conditions_Target_1", &Order::conditionsTarget1},
  };

  TotalDefinitionDict->Fill("order", ReadTable("order", columns), &Order::id);
  addOrderByNewItemList->clear();
  for (const auto& [id, order] : *TotalDefinitionDict)
    if (const auto item = MergeRewardItem::Parse(order->conditionsTarget1))
      addOrderByNewItemList->push_back(item->name);
}

}  // namespace tansy
