/*
 * Loads the characters' rows into `Items`, and picks a walk animation from a row by the index that
 * the user's finished tasks yield.
 */
#include "game/map/characters/CharactorConfig.h"

#include "game/shell/tables/TableReader.h"
#include "game/story/user/UserModel.h"

namespace tansy {

std::string CharactorConfigItem::GetWalkAnim(UserModel& user) const {
  const int index = user.GetActiveIndex(walkStartTasks, walkEndTasks);
  // A negative index, or one beyond the end of `walks`, falls back to `defaultWalk`. The sign is
  // checked first, because the cast would turn -1 into a huge number.
  return index >= 0 && static_cast<size_t>(index) < walks.size() ? walks[static_cast<size_t>(index)]
                                                                 : defaultWalk;
}

void CharactorConfig::Init() {
  using Item = CharactorConfigItem;
  static const TableColumns<Item> columns = {
      {"defaultWalk", &Item::defaultWalk},
      {"walkStartTasks", &Item::walkStartTasks, Cells::List},
      {"walkEndTasks", &Item::walkEndTasks, Cells::List},
      {"walks", &Item::walks, Cells::List},
  };

  std::vector<Item> characters;
  for (const TableRow& row : RowsOf("CharactorConfig", TableForm::FirstSheet)) {
    // The id isn't among the columns, so it is set here.
    characters.push_back({row.id});
    ReadRow(characters.back(), "CharactorConfig", row, columns);
  }
  Items.Fill("CharactorConfig", std::move(characters), &Item::id);
}

}  // namespace tansy
