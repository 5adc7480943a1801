/*
 * Announces a new joker and passes it on when the player taps. `RefreshPanel` stores the joker's
 * name and a callback from the request. The tap runs the callback, sends `Event_IsChooseNow` with
 * the stored name and then hides the panel.
 */
#include "game/events/cards/parcel/UIPanel_GetjokerCard.h"

#include <utility>

#include "engine/assets/Texts.h"
#include "engine/ui/Text.h"
#include "game/events/cards/CollectCardSystem.h"
#include "game/events/cards/UIPanelData_GetjokerCard.h"
#include "game/shell/panels/UISystem.h"
#include "sdk/foundation/core/EventManager.h"

namespace tansy {

namespace {

constexpr const char* SayCheeseTerm = "Obj/CollectCards/JokerTip5";
constexpr const char* TapToUseTerm = "Obj/CollectCards/JokerTip6";

}  // namespace

COMPONENT(UIPanel_GetjokerCard)
DERIVED_MEMBERS_OF(UIPanel_GetjokerCard, UIPanelBase, btn_TapToChoose, commomCard, goldCard, t_Fantastic,
                   t_GetNew, t_TapToClaim)

void UIPanel_GetjokerCard::OnInitUI() {
  UIPanelBase::OnInitUI();
  InitPanel();
}

void UIPanel_GetjokerCard::InitPanel() {
  btn_TapToChoose->Clicked.Add(this, [this] {
    // Ignores taps while the panel is closing, so that the callback and the event don't run a
    // second time.
    if (IsHiding) return;
    if (closePanelCB) closePanelCB();
    Osprey::EventManager::EventManager::ExecuteEvent(CollectCardSystem::Event_IsChooseNow, cardName);
    UISystem::Instance().HideUI(this);
  });
}

Routine UIPanel_GetjokerCard::OnShowUI() {
  // Without a request, the joker and the callback of the last `RefreshPanel` stay in place.
  if (const auto request = RequestAs<UIPanelData_GetjokerCard>())
    RefreshPanel(request->jokeyCardName, request->closePanelCB);
  co_await UIPanelBase::OnShowUI();
}

void UIPanel_GetjokerCard::RefreshPanel(const std::string& joker, std::function<void()> closed) {
  t_Fantastic->SetText(Texts::Get(SayCheeseTerm));
  t_GetNew->SetText(Texts::Get("Obj/CollectCards/NewCard"));
  t_TapToClaim->SetText(Texts::Get(TapToUseTerm));
  cardName = joker;
  closePanelCB = std::move(closed);
  // Decides both pictures, so that exactly one of them is active.
  const bool isGold = CollectCardSystem::Instance().IsGoldJokeyCard(joker);
  goldCard->SetActive(isGold);
  commomCard->SetActive(!isGold);
}

}  // namespace tansy
