/*
 * Reads the action table into a dictionary that groups the rows by id.
 */
#include "game/board/player/PlayerActionConfig.h"

#include "game/shell/tables/TableReader.h"

namespace tansy {

void PlayerActionConfig::Init() {
  struct Row : PlayerActionItem {
    std::string id;
  };
  static const TableColumns<Row> columns = {
      {"ID", &Row::id},
      {"ActiveName", &Row::playerActionName},
      {"ActiveTextPond", &Row::languagePondId},
  };

  playerActionDic->Clear();
  // Rows with the same id share one list; storing them as `PlayerActionItem` drops the id.
  for (const Row& row : ReadTable("sActivePond", columns, TableForm::Sheet))
    if (!row.id.empty()) (*playerActionDic)[row.id].push_back(row);
}

}  // namespace tansy
