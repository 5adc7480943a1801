/*
 * Builds packs from a table and from later calls, and registers both through the same `Create`,
 * where the first pack with a `SaveID` wins. `Init` empties both collections before it reads the
 * table.
 */
#include "game/economy/shop/PayPackDefinition.h"

#include "base/Log.h"
#include "game/board/rewards/RewardCells.h"

namespace tansy {

void PayPackDefinition::Init() {
  // The added flag is needed only while reading: `Create` takes a `PayPackDefinition`, so the flag
  // is cut off there.
  struct Row : PayPackDefinition {
    /// Whether the row has a cell in the column "AppleID". Rows without this cell are ignored.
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
    // Check this before calling `Create`, which would return a duplicate without registering it,
    // and the duplicate would then enter `Definitions`.
    if (DefinitionMap->Has(row.SaveID))
      Log::Warning("MergeShopPayConfig has two rows for " + row.SaveID);
    else
      Definitions->push_back(Create(std::move(row)));
  }
}

// A pack with an empty or used `SaveID` is still returned, so the result can differ from the pack
// that the map holds under that id.
PayPackDefinition::PackRef PayPackDefinition::Create(PayPackDefinition pack) {
  const auto made = std::make_shared<PayPackDefinition>(std::move(pack));
  if (!made->SaveID.empty() && !DefinitionMap->Has(made->SaveID)) DefinitionMap->Add(made->SaveID, made);
  return made;
}

PayPackDefinition::PackRef PayPackDefinition::Create(std::string saveId,
                                                     std::vector<MergeRewardItem> rewards) {
  PayPackDefinition pack;
  pack.SaveID = std::move(saveId);
  pack.RewardItems = std::move(rewards);
  return Create(std::move(pack));
}

}  // namespace tansy
