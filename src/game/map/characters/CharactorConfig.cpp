#include "game/map/characters/CharactorConfig.h"

#include "game/shell/tables/TableReader.h"

namespace tansy {

void CharactorConfig::Init() {
  using Item = CharactorConfigItem;
  static const TableColumns<Item> columns = {
      {"defaultWalk", &Item::defaultWalk},
      {"walkStartTasks", &Item::walkStartTasks, Cells::List},
      {"walkEndTasks", &Item::walkEndTasks, Cells::List},
      {"walks", &Item::walks, Cells::List},
  };

  std::vector<Item> characters;
  for (const TableRow& row : RowsOf("CharactorConfig", TableForm::Sheet)) {
    characters.push_back({row.id});
    ReadRow(characters.back(), "CharactorConfig", row, columns);
  }
  Items.Fill("CharactorConfig", std::move(characters), &Item::id);
}

}  // namespace tansy
