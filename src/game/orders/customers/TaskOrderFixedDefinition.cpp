/*
 * Reads the orders that come on a condition, and lists the items named as condition targets.
 * `TaskOrderSystem` later tests the conditions and adds the orders.
 */
#include "game/orders/customers/TaskOrderFixedDefinition.h"

#include <algorithm>
#include <iterator>

#include "game/board/rewards/RewardCells.h"

namespace tansy {

void TaskOrderFixedDefinition::LoadBaseData(const TableRow& row) {
  using Order = TaskOrderFixedDefinition;
  static const TableColumns<Order> columns = {
      {"Uid", &Order::id},
      {"Price", &Order::needItems, Cells::Rewards},
      {"Reward",
       [](Order& order, const TableCell& cell) {
         // The word is kept as the reward's name, because the worth in coins is only worked out
         // when `AddFixedOrders` adds the order.
         if (cell.Text() == "calc")
           order.rewardItem.name = cell.Text();
         else
           Cells::Reward(cell, order.rewardItem);
       }},
      {"Conditions_Name_1",
       [](Order& order, const TableCell& cell) {
         order.conditionsName1 = cell.Text();
         // The empty text is valid too: `IsMet` treats an order without a condition as due at
         // once.
         constexpr std::string_view known[] = {"", "OrderComplete", "Level", "Object"};
         if (std::ranges::find(known, order.conditionsName1) == std::end(known))
           cell.Reject("condition (OrderComplete, Level, Object), so this order never comes");
       }},
      {"Conditions_Target_1", &Order::conditionsTarget1},
  };
  ReadRow(*this, configName, row, columns);
}

void TaskOrderFixedDefinition::Init() {
  TotalDefinitionDict->Fill(configName, ReadTable<TaskOrderFixedDefinition>(configName),
                            &TaskOrderFixedDefinition::id);
  // Emptied first, so that another `Init` doesn't add the names again.
  addOrderByNewItemList->clear();
  for (const auto& [id, order] : *TotalDefinitionDict)
    if (const auto item = MergeRewardItem::Parse(order->conditionsTarget1))
      addOrderByNewItemList->push_back(item->name);
}

}  // namespace tansy
