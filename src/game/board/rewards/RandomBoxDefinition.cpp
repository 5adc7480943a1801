/*
 * Loads the table "MergeRandomBox" and groups its rows by the box they belong to, with each reward
 * cell parsed into a pool.
 */
#include "game/board/rewards/RandomBoxDefinition.h"

#include "game/shell/tables/TableReader.h"
#include "game/shell/tools/ExtensionTool.h"

namespace tansy {

void RandomBoxDefinition::Init() {
  static const TableColumns<RandomBoxDefinition> columns = {
      {"ID", &RandomBoxDefinition::id},
      {"AssociateBox", &RandomBoxDefinition::AssociateBox},
      {"OpenCheckpoint", &RandomBoxDefinition::OpenCheckpoint},
      {"Reward",
       [](RandomBoxDefinition& row, const TableCell& cell) {
         ExtensionTool::TryParseMergeRewardItemPool(row.id, cell.Text(), row.Reward);
       }},
  };

  // Rows are appended to their box below, so without this a second `Init` would list each of them
  // twice.
  DefinitionsDict->Clear();
  for (RandomBoxDefinition& row : ReadTable("MergeRandomBox", columns, TableForm::Sheet))
    if (!row.id.empty()) (*DefinitionsDict)[row.AssociateBox].push_back(std::move(row));
}

}  // namespace tansy
