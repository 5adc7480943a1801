#include "game/economy/shop/UI_InternalShop.h"

#include "game/shell/panels/UISystem.h"

namespace tansy {

COMPONENT(UI_InternalShop)
DERIVED_MEMBERS_OF(UI_InternalShop, UIPanelBase, btn_Close)

void UI_InternalShop::OnInitUI() {
  UIPanelBase::OnInitUI();
  btn_Close->Clicked.Add(this, [this] { UISystem::Instance().HideUI(this); });
}

}  // namespace tansy
