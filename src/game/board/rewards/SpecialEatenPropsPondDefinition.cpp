#include "game/board/rewards/SpecialEatenPropsPondDefinition.h"

#include "game/board/rewards/RewardCells.h"

namespace tansy {

void SpecialEatenPropsPondDefinition::LoadDefinitions() {
  struct Row {
    std::string eater;
    int32_t budget = 0;
    /// With their costs.
    std::vector<MergeRewardItem> dishes;
  };
  static const TableColumns<Row> columns = {
      {"PrefabName", &Row::eater},
      {"ValueMax", &Row::budget},
      {"EatenProps", &Row::dishes, Cells::Rewards},
  };

  PoolDefinitionDict->Clear();
  for (const Row& row : ReadTable("SpecialEatenPropsPond", columns, TableForm::Sheet)) {
    if (row.eater.empty()) continue;
    PoolStruct pool;
    pool.MaxCost = row.budget;
    for (const MergeRewardItem& dish : row.dishes) {
      // A dish that costs nothing could be drawn for ever.
      if (dish.num < 1) continue;
      pool.itemperfabName.push_back(dish.name);
      pool.cost.push_back(dish.num);
    }
    PoolDefinitionDict->Set(row.eater, std::move(pool));
  }
}

}  // namespace tansy
