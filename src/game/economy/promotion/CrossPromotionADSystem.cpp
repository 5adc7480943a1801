/*
 * Opens the panel with other games on request, but only once `initSuccess` is set.
 */
#include "game/economy/promotion/CrossPromotionADSystem.h"

#include "game/shell/panels/UISystem.h"

namespace tansy {

void CrossPromotionADSystem::ShowAD() {
  if (initSuccess) UISystem::Instance().ShowUI("UIPanel_CrossPromotionAD", UIShowLayer::TopPopup);
}

}  // namespace tansy
