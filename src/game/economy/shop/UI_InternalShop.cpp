#include "game/economy/shop/UI_InternalShop.h"


namespace tansy {

COMPONENT(UI_InternalShop)
DERIVED_MEMBERS_OF(UI_InternalShop, UIPanelBase, btn_Close)

void UI_InternalShop::OnInitUI() {
  UIPanelBase::OnInitUI();
  HideBy(btn_Close);
}

}  // namespace tansy
