#include "game/profile/cloud/UIPanel_BlackBoard.h"

#include "engine/assets/Texts.h"
#include "engine/ui/Text.h"
#include "game/profile/account/Support.h"
#include "game/profile/cloud/Black_Board.h"
#include "game/shell/names/Terms.h"
#include "game/shell/panels/UISystem.h"
#include "sdk/foundation/bridge/KestrelSdk.h"

namespace tansy {

namespace {

constexpr const char* AccountClosedTerm = "Obj/Other/Text5";
constexpr const char* SupportCanHelpTerm = "Obj/Other/Text6";

}  // namespace

COMPONENT(UIPanel_BlackBoard)
DERIVED_MEMBERS_OF(UIPanel_BlackBoard, UIPanelBase, btn_Support, t_Support, t_Title, t_Desc)

void UIPanel_BlackBoard::OnInitUI() {
  UIPanelBase::OnInitUI();
  btn_Support->Clicked.Add(this, &UIPanel_BlackBoard::OnSupportClicked);
}

Routine UIPanel_BlackBoard::OnShowUI() {
  t_Support->SetText(Texts::Get(Terms::Show));
  t_Title->SetText(Texts::Get(AccountClosedTerm));
  t_Desc->SetText(Texts::Get(SupportCanHelpTerm));
  // While the player's account is fully blocked, the button opens the customer support form. Hide the button
  // if there is no such form. After the account was unblocked, always show the button, because it then closes
  // the panel.
  btn_Support->Object().SetActive(!Black_Board::Instance().IsBlockAccount_All ||
                                  !Osprey::KestrelSdk_Android::SupportAddress.empty());
  co_await UIPanelBase::OnShowUI();
}

void UIPanel_BlackBoard::OnSupportClicked() {
  if (Black_Board::Instance().IsBlockAccount_All)
    AskSupport();
  else
    UISystem::Instance().HideUI(this);
}

}  // namespace tansy
