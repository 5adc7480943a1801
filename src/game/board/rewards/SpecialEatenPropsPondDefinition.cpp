/*
 * Loads, for each item that eats, the dishes it can want and the cost limit for one choice.
 * `LoadDefinitions` finds the eater's name in each row and has `LoadPool` read the rest.
 */
#include "game/board/rewards/SpecialEatenPropsPondDefinition.h"

#include "game/board/rewards/RewardCells.h"

namespace tansy {

namespace {

const std::string TableName = "SpecialEatenPropsPond";

}  // namespace

SpecialEatenPropsPondDefinition::PoolStruct SpecialEatenPropsPondDefinition::LoadPool(const TableRow& row) {
  static const TableColumns<PoolStruct> columns = {
      {"ValueMax", &PoolStruct::MaxCost},
      {"EatenProps",
       [](PoolStruct& pool, const TableCell& cell) {
         // The cell has the form of a reward list, but the count is used as the cost: "Wood_1,2"
         // is a dish that costs 2.
         std::vector<MergeRewardItem> dishes;
         Cells::Rewards(cell, dishes);
         for (const MergeRewardItem& dish : dishes) {
           // Skips dishes without a cost. `MergeItemData::ResetSwallowItem` adds dishes until their cost
           // reaches `MaxCost`, which would never happen with such dishes.
           if (dish.num < 1) continue;
           // Both lists must grow together, since a dish and its cost share an index.
           pool.itemperfabName.push_back(dish.name);
           pool.cost.push_back(dish.num);
         }
       }},
  };
  PoolStruct pool;
  ReadRow(pool, TableName, row, columns);
  return pool;
}

void SpecialEatenPropsPondDefinition::LoadDefinitions() {
  PoolDefinitionDict->Clear();
  for (const TableRow& row : RowsOf(TableName, TableForm::Sheet))
    WithCell(TableName, row, "PrefabName", [&row](const TableCell& eater) {
      // A row without an eater is skipped before its pool is read.
      if (!eater.Text().empty()) PoolDefinitionDict->Set(eater.Text(), LoadPool(row));
    });
}

}  // namespace tansy
