/*
 * Switches a dot between its two looks by activating one object and deactivating the other.
 */
#include "game/economy/promotion/UI_CrossPromotionAD_Tab.h"

#include "engine/core/ReferenceFields.h"

namespace tansy {

COMPONENT(UI_CrossPromotionAD_Tab)
MEMBERS_OF(UI_CrossPromotionAD_Tab, showGO, hideGO)

void UI_CrossPromotionAD_Tab::ShowGO(bool isSelected) {
  showGO->SetActive(isSelected);
  hideGO->SetActive(!isSelected);
}

}  // namespace tansy
