/*
 * Fills the list of wishing trees from a table, using a map from column names to the fields that
 * take their values.
 */
#include "game/events/wishing_trees/WishingTreeDefinition.h"

#include "game/shell/tables/TableReader.h"

namespace tansy {

void WishingTreeDefinition::Init() {
  using Tree = WishingTreeDefinition;
  // Static, so the map is built once, on the first call.
  static const TableColumns<Tree> columns = {
      {"ID", &Tree::itemId},
      {"ProduceType", &Tree::resourceName},
      {"MatureTime", &Tree::matureTime},
      {"OutputTime", &Tree::outputTime},
      {"OutputMin", &Tree::outputMin},
      {"OutputMax", &Tree::outputMax},
      {"unlock", &Tree::unlock},
  };
  *wishTreeItemList = ReadTable("Dungeon2Function", columns, TableForm::Sheet);
}

}  // namespace tansy
