/*
 * Indexes the table's rows by character and then by animation name, so that the name in an
 * animator state leads straight to the speeds and sibling animations of its style. Lookups find
 * nothing before `Init` has run.
 */
#include "game/map/characters/CharactorMoveAnimConfig.h"

#include "game/shell/tables/TableReader.h"

namespace tansy {

void CharactorMoveAnimConfig::Init() {
  struct Row : CharactorMoveAnimConfigItem {
    std::string characterId;
  };
  // The table contains speeds in hundredths of a unit per second.
  static const auto speed = +[](const TableCell& cell, float& value) {
    // 150 becomes 1.5. If the cell can't be read, the member keeps its default of 0.
    if (int32_t hundredths = 0; cell.Read(hundredths)) value = static_cast<float>(hundredths) / 100;
  };
  static const TableColumns<Row> columns = {
      {"id", &Row::characterId},
      {"walkAnim", &Row::walkAnim},
      {"runAnim", &Row::runAnim},
      {"walkSpeed", &Row::walkSpeed, speed},
      {"runSpeed", &Row::runSpeed, speed},
      {"DescendStairsAction", &Row::DecenStairsAnim},
      {"ClimbStairsAction", &Row::ClimbStairsAnim},
  };

  _charactorAnimItems.Clear();
  for (const Row& row : ReadTable("CharactorMoveAnimConfig", columns, TableForm::FirstSheet)) {
    // The copy drops `characterId`. Up to four names share this one item, so callers can compare
    // pointers to tell whether the style has changed.
    const ItemRef item = std::make_shared<const CharactorMoveAnimConfigItem>(row);
    for (const std::string& animation : {row.walkAnim, row.runAnim, row.DecenStairsAnim, row.ClimbStairsAnim})
      if (!animation.empty()) _charactorAnimItems[row.characterId].Set(animation, item);
  }
}

CharactorMoveAnimConfig::ItemRef CharactorMoveAnimConfig::GetAnimItem(const std::string& characterId,
                                                                      const std::string& animation) const {
  const auto* const animations = _charactorAnimItems.Find(characterId);
  const ItemRef* const item = animations ? animations->Find(animation) : nullptr;
  return item ? *item : nullptr;
}

}  // namespace tansy
