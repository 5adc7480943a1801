/*
 * Registers the two components for gift pack contents and lists the members of each.
 */
#include "game/economy/gifts/UINovicePackageItem.h"

namespace tansy {

COMPONENT(UINovicePackageItem)
MEMBERS_OF(UINovicePackageItem, ItemContainer, text_count)
COMPONENT(UI_GiftPackage_Item)
MEMBERS_OF(UI_GiftPackage_Item, m_ShowItemInfo, m_LblPrefabName, m_LblLevel)

}  // namespace tansy
