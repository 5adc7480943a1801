/*
 * Offers to switch double energy on and closes after either button.
 */
#include "game/board/items/UIPanel_UnlockDoubleEnergy.h"

#include "game/board/items/MergeTwoSystem.h"
#include "game/shell/panels/UISystem.h"

namespace tansy {

COMPONENT(UIPanel_UnlockDoubleEnergy)
DERIVED_MEMBERS_OF(UIPanel_UnlockDoubleEnergy, UIPanelBase, btn_Active, btn_Close)

void UIPanel_UnlockDoubleEnergy::OnInitUI() {
  UIPanelBase::OnInitUI();
  HideBy(btn_Close);
  // Saved before a button is pressed, so closing the panel also counts as having seen the offer.
  MergeTwoSystem::SetShowUnlockDoubleEnergy();
  btn_Active->Clicked.Add(this, [this] {
    MergeTwoSystem::SetDoubleEnergy(true);
    UISystem::Instance().HideUI(this);
  });
}

}  // namespace tansy
