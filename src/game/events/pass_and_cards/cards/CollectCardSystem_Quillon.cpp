/*
 * Recognizes card packs by the category in the item's definition; a name without a definition is
 * not one.
 */
#include "game/events/pass_and_cards/cards/CollectCardSystem_Quillon.h"

#include "game/board/items/MergeItemDefinition.h"

namespace tansy {

bool CollectCardSystem_Quillon::IsCollectCardItem(const std::string& itemName) {
  const auto item = MergeItemDefinition::Find(itemName);
  return item && item->CategoryType == MergeItemCategoryType::cardpack;
}

}  // namespace tansy
