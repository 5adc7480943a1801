/*
 * Turns a tap on a cell of the top bar into the panel that belongs to its resource. `OnBegin`
 * connects the button, `openUIType` selects the target in `OpenTopPopupPanel`, and `SetBtnAct`
 * lets the top bar block the taps.
 */
#include "game/profile/topbar/TopResourceBar.h"

#include "engine/core/SceneObject.h"
#include "game/economy/shop/UI_InternalShop.h"
#include "game/profile/topbar/TopPopup.h"
#include "game/shell/names/Consts.h"
#include "game/shell/panels/TopPopupData.h"
#include "game/shell/panels/UISystem.h"
#include "sdk/foundation/ui/extension/UIButtonScale.h"

namespace tansy {

COMPONENT(TopResourceBar)
MEMBERS_OF(TopResourceBar, openUIType, addicon)

void TopResourceBar::OnBegin() {
  mButton_ = Get<Button>();
  if (mButton_) mButton_->Clicked.Add(this, &TopResourceBar::OpenTopPopupPanel);
}

void TopResourceBar::SetBtnAct(bool act) {
  if (openUIType == TopResourceType::Coin) act = false;
  if (const Ref<Button> button = Get<Button>()) button->SetEnabled(act);
  // The press animation and the plus sign are optional; a cell without them is still switched.
  if (const auto press = Get<Osprey::UIExtension::UIButtonScale>()) press->SetEnabled(act);
  if (addicon) addicon->SetActive(act);
}

void TopResourceBar::RefreshOrCreateShopPanel(TopResourceType page) { UI_InternalShop::LeadTo(page); }

void TopResourceBar::OpenTopPopupPanel() {
  switch (openUIType) {
    case TopResourceType::Exp: {
      Ref<TopPopup> open;
      // Don't open a second level panel if one is already open.
      if (!UISystem::Instance().TryGetUI(Consts::UI_TopPopup, open))
        UISystem::Instance().ShowUI(std::make_shared<TopPopupData>(openUIType));
      return;
    }
    case TopResourceType::Energy:
    case TopResourceType::Coin:
    case TopResourceType::Gem:
      return RefreshOrCreateShopPanel(openUIType);
    case TopResourceType::DungeonEnergy:
      // Dungeon energy has no page of its own here; it leads to the page for energy.
      return RefreshOrCreateShopPanel(TopResourceType::Energy);
    default:
      return;
  }
}

}  // namespace tansy
