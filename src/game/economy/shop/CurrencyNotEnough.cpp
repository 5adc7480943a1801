/*
 * Takes a currency from the request that opened the panel and hands it to
 * `Currencies::NotEnoughCoinsOrGems` when the player taps the shop button. The request is read at
 * each showing, before the base class shows the panel.
 */
#include "game/economy/shop/CurrencyNotEnough.h"

#include "base/Guard.h"
#include "game/shell/panels/UISystem.h"

namespace tansy {

COMPONENT(CurrencyNotEnough)
DERIVED_MEMBERS_OF(CurrencyNotEnough, UIPanelBase, lbl_Title, lbl_Desc, lbl_Cancel, lbl_JumpTo, btn_Cancel,
                   btn_ToShop)

void CurrencyNotEnough::InitFromDefinition(const std::shared_ptr<Osprey::UI::UIDataBase>& request) {
  if (const auto panel = std::dynamic_pointer_cast<CurrencyNotEnoughPanel>(request))
    currencyID = panel->currencyID;
}

void CurrencyNotEnough::OnInitUI() {
  UIPanelBase::OnInitUI();
  btn_Cancel->Clicked.Add(this, &CurrencyNotEnough::ClickBtnCancel);
  btn_ToShop->Clicked.Add(this, &CurrencyNotEnough::ClickToShop);
}

Routine CurrencyNotEnough::OnShowUI() {
  InitFromDefinition(UIPanelData);
  co_await UIPanelBase::OnShowUI();
}

void CurrencyNotEnough::ClickBtnCancel() {
  UISystem::Instance().HideUI(this);
  // Only cancelling resets the currency, because `JumpTo` still reads it after `ClickToShop` has
  // hidden the panel.
  currencyID = CurrencyID::NONE;
}

void CurrencyNotEnough::ClickToShop() {
  // Another tap while the panel is closing must not lead to the shop again.
  if (IsHiding) return;
  UISystem::Instance().HideUI(this);
  JumpTo();
}

void CurrencyNotEnough::JumpTo() {
  RunGuarded("The way to the shop", [this] { Currencies::NotEnoughCoinsOrGems(currencyID); });
}

}  // namespace tansy
