/*
 * Fills a cell of the bingo card once the player confirms. The request carries the cell from the
 * tap to this panel, and the confirm button calls `GetChessGameReward` on it. The close button
 * hides the panel and leaves the cell as it was.
 */
#include "game/events/bingo/UIPanel_ConfirmToExchange.h"

#include "engine/assets/Texts.h"
#include "game/events/bingo/UI_BingoItem.h"
#include "game/shell/names/Consts.h"
#include "game/shell/panels/UISystem.h"

namespace tansy {

namespace {

constexpr const char* HandTheseInTerm = "Obj/ChessboardGame/Text4";

}  // namespace

COMPONENT(UIPanel_ConfirmToExchange)
DERIVED_MEMBERS_OF(UIPanel_ConfirmToExchange, UIPanelBase, text_title, text_content, text_confirm,
                   btn_confirm, btn_close)

UIPanelData_ConfirmToExchange::UIPanelData_ConfirmToExchange(Ref<UI_BingoItem> cell)
    : UIPanelDataBase(Consts::UIPanel_ConfirmToExchange, UIShowLayer::TopPopup), panel(cell) {}

void UIPanel_ConfirmToExchange::OnInitUI() {
  UIPanelBase::OnInitUI();
  HideBy(btn_close);
  btn_confirm->Clicked.Add(this, [this] {
    const auto request = RequestAs<UIPanelData_ConfirmToExchange>();
    // While the panel hides, further taps don't fill the cell again. The panel hides even without
    // a cell.
    if (!IsHiding && request && request->panel) request->panel->GetChessGameReward();
    UISystem::Instance().HideUI(this);
  });
}

Routine UIPanel_ConfirmToExchange::OnShowUI() {
  text_title->SetText(Texts::Get("Obj/settings/hint"));
  text_content->SetText(Texts::Get(HandTheseInTerm));
  text_confirm->SetText(Texts::Get("Obj/Chain/CunDangButton"));
  co_await UIPanelBase::OnShowUI();
}

}  // namespace tansy
