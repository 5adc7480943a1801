/*
 * Rebuilds the dictionary from the table: rows that share an ID collect their terms in one list,
 * in row order, and rows without an ID are dropped.
 */
#include "game/board/player/PlayerLanguageConfig.h"

#include "game/shell/tables/TableReader.h"

namespace tansy {

void PlayerLanguageConfig::Init() {
  struct Row {
    std::string id;
    std::string term;
  };
  static const TableColumns<Row> columns = {{"ID", &Row::id}, {"Key", &Row::term}};

  playerLanguageDic->Clear();
  for (const Row& row : ReadTable("sActiveTextPond", columns, TableForm::Sheet))
    if (!row.id.empty()) (*playerLanguageDic)[row.id].push_back(row.term);
}

}  // namespace tansy
