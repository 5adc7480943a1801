/*
 * Shows the help for the bingo card in the top popup layer, in the same way as the message after
 * the last round. The title, the lines and the button's text are set on each showing, before the
 * base class runs its own show routine.
 */
#include "game/events/bingo/UIPanel_ShowChessGameTip.h"

#include "engine/assets/Texts.h"
#include "game/events/bingo/ChessGameLines.h"
#include "game/events/bingo/UIPanel_Bingo.h"
#include "game/shell/names/Consts.h"
#include "game/shell/names/Terms.h"

namespace tansy {

COMPONENT(UIPanel_ShowChessGameTip)
DERIVED_MEMBERS_OF(UIPanel_ShowChessGameTip, UIPanelBase, t_Title, t_ItemNames, t_ContinueBtn, btn_Close)

UIPanelData_ShowChessGameTip::UIPanelData_ShowChessGameTip(Ref<UIPanel_Bingo> bingo)
    : UIPanelDataBase(Consts::UIPanel_ShowChessGameTip, UIShowLayer::TopPopup), panel(bingo) {}

void UIPanel_ShowChessGameTip::OnInitUI() {
  UIPanelBase::OnInitUI();
  HideBy(btn_Close);
}

Routine UIPanel_ShowChessGameTip::OnShowUI() {
  t_Title->SetText(Texts::Get("Obj/ChessboardGame/Tips/Title"));
  ShowLines(t_ItemNames, "Obj/ChessboardGame/Tips/Text{0}");
  t_ContinueBtn->SetText(Texts::Get(Terms::GotIt));
  co_await UIPanelBase::OnShowUI();
}

}  // namespace tansy
