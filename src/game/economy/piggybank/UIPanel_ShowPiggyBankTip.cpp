/*
 * Explains the piggy bank and brings the bank's panel back afterwards. The request carries a
 * reference to that panel, `OnShowUI` stores it, and `OnDeactivate` uses it for the fade.
 */
#include "game/economy/piggybank/UIPanel_ShowPiggyBankTip.h"

#include "base/Format.h"
#include "engine/assets/Texts.h"
#include "game/shell/names/Consts.h"
#include "game/shell/names/Terms.h"

namespace tansy {

COMPONENT(UIPanel_ShowPiggyBankTip)
DERIVED_MEMBERS_OF(UIPanel_ShowPiggyBankTip, UIPanelBase, t_Title, t_ItemNames, btn_Close, t_ContinueBtn)

UIPanelData_ShowPiggyBankTip::UIPanelData_ShowPiggyBankTip(Ref<UIPanel_PiggyBank> bankPanel)
    : UIPanelDataBase(Consts::UIPanel_ShowPiggyBankTip, UIShowLayer::TopPopup), panel(bankPanel) {}

void UIPanel_ShowPiggyBankTip::OnInitUI() {
  UIPanelBase::OnInitUI();
  HideBy(btn_Close);
}

Routine UIPanel_ShowPiggyBankTip::OnShowUI() {
  if (const auto request = RequestAs<UIPanelData_ShowPiggyBankTip>()) uiPanel_PiggyBank = request->panel;
  t_Title->SetText(Texts::Get("Obj/PiggyBank/Title"));
  // The numbers of the texts start at 1, so the first field shows "Obj/PiggyBank/TipsText1".
  for (size_t i = 0; i < t_ItemNames.size(); ++i)
    t_ItemNames[i]->SetText(Texts::Get(Format("Obj/PiggyBank/TipsText{0}", i + 1)));
  t_ContinueBtn->SetText(Texts::Get(Terms::GotIt));
  co_await UIPanelBase::OnShowUI();
}

void UIPanel_ShowPiggyBankTip::OnDeactivate() {
  // Tied to deactivation rather than to `btn_Close`, so the bank's panel also returns if the tip
  // is closed in another way. The reference is null if no matching request opened the tip.
  if (uiPanel_PiggyBank) uiPanel_PiggyBank->ShowPanel(true);
}

}  // namespace tansy
