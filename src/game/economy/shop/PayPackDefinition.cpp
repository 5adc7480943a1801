#include "game/economy/shop/PayPackDefinition.h"

#include "game/board/rewards/RewardCells.h"

namespace tansy {

void PayPackDefinition::Init() {
  struct Row : PayPackDefinition {
    /// Without one the pack is not sold.
    bool hasAppleId = false;
  };
  static const TableColumns<Row> columns = {
      {"Save ID", &Row::SaveID},
      {"Default Reward", &Row::RewardItems, Cells::Rewards},
      {"Reward1", &Row::RewardItems, Cells::Rewards},
      {"Reward2", &Row::RewardItems, Cells::Rewards},
      {"Reward3", &Row::RewardItems, Cells::Rewards},
      {"Icon Prefab", &Row::iconPrefab},
      {"Cost", &Row::Cost},
      {"AppleID", [](Row& row, const TableCell&) { row.hasAppleId = true; }},
  };

  Definitions->clear();
  DefinitionMap->Clear();
  for (Row& row : ReadTable("MergeShopPayConfig", columns)) {
    if (row.SaveID.empty() || !row.hasAppleId) continue;
    const auto pack = std::make_shared<PayPackDefinition>(std::move(row));
    Definitions->push_back(pack);
    if (!DefinitionMap->Has(pack->SaveID)) DefinitionMap->Add(pack->SaveID, pack);
  }
}

}  // namespace tansy
