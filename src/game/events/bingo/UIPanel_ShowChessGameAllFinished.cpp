/*
 * Shows a closing message in the top popup layer. The request names the panel and carries the
 * bingo panel that it was made with. All texts are set before the base class runs its own show
 * routine, so that routine starts with them in place.
 */
#include "game/events/bingo/UIPanel_ShowChessGameAllFinished.h"

#include "engine/assets/Texts.h"
#include "game/events/bingo/ChessGameLines.h"
#include "game/events/bingo/UIPanel_Bingo.h"
#include "game/shell/names/Consts.h"

namespace tansy {

COMPONENT(UIPanel_ShowChessGameAllFinished)
DERIVED_MEMBERS_OF(UIPanel_ShowChessGameAllFinished, UIPanelBase, t_Title, t_ItemNames, btn_Close)

UIPanelData_ShowChessGameAllFinished::UIPanelData_ShowChessGameAllFinished(Ref<UIPanel_Bingo> bingo)
    : UIPanelDataBase(Consts::UIPanel_ShowChessGameAllFinished, UIShowLayer::TopPopup), panel(bingo) {}

void UIPanel_ShowChessGameAllFinished::OnInitUI() {
  UIPanelBase::OnInitUI();
  HideBy(btn_Close);
}

Routine UIPanel_ShowChessGameAllFinished::OnShowUI() {
  t_Title->SetText(Texts::Get("Obj/ChessboardGame/Title"));
  ShowLines(t_ItemNames, "Obj/ChessboardGame/Over/Text{0}");
  co_await UIPanelBase::OnShowUI();
}

}  // namespace tansy
