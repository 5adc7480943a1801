/*
 * Asks the player to use a joker card while it is still valid. `OnShowUI` takes the joker's name
 * from the request, `RefreshPanel` fills the panel for it, and the timer then calls
 * `UpdateEverySecond` to show the time left or hide the panel. The name is kept in
 * `jokeyCardName`, which both the validity check and the confirm button read.
 */
#include "game/events/cards/parcel/UIPanel_ChooseNow.h"

#include "engine/assets/Texts.h"
#include "engine/ui/Text.h"
#include "game/events/cards/CollectCardSystem.h"
#include "game/events/cards/UIPanelData_ChooseNow.h"
#include "game/shell/panels/UISystem.h"
#include "sdk/foundation/core/EventManager.h"
#include "sdk/foundation/core/TimerSystem.h"

namespace tansy {

namespace {

constexpr const char* OneIsMissingTerm = "Obj/CollectCards/JokerTip3";
constexpr const char* TakeAPhotoTerm = "Obj/CollectCards/JokerTip4";
constexpr const char* FilmLeftTerm = "Obj/CollectCards/JokerTip2";

}  // namespace

COMPONENT(UIPanel_ChooseNow)
DERIVED_MEMBERS_OF(UIPanel_ChooseNow, UIPanelBase, btn_Close, btn_Confirm, t_LeftTime, commomCard, goldCard,
                   t_Desc, t_ChooseNow)

void UIPanel_ChooseNow::OnInitUI() {
  UIPanelBase::OnInitUI();
  InitPanel();
}

void UIPanel_ChooseNow::InitPanel() {
  HideBy(btn_Close);
  // Reads the joker's name at the tap, so the handler is connected once and still sends the joker
  // of the latest showing.
  btn_Confirm->Clicked.Add(this, [this] {
    Osprey::EventManager::EventManager::ExecuteEvent(CollectCardSystem::Event_OpenJokerCardChoose,
                                                     jokeyCardName);
  });
}

Routine UIPanel_ChooseNow::OnShowUI() {
  if (const auto request = RequestAs<UIPanelData_ChooseNow>()) RefreshPanel(request->jokerCardName);
  // Only now, because `UpdateEverySecond` closes the panel if it doesn't know the joker yet.
  Osprey::Timer::TimerSystem::Instance()->OnUpdatePerSecond.Add(this, &UIPanel_ChooseNow::UpdateEverySecond);
  co_await UIPanelBase::OnShowUI();
}

void UIPanel_ChooseNow::RefreshPanel(const std::string& joker) {
  jokeyCardName = joker;
  t_Desc->SetText(Texts::Get(OneIsMissingTerm));
  t_ChooseNow->SetText(Texts::Get(TakeAPhotoTerm));
  const bool isGold = CollectCardSystem::Instance().IsGoldJokeyCard(joker);
  goldCard->SetActive(isGold);
  commomCard->SetActive(!isGold);
  // Sets the time at once rather than at the timer's next tick. If the joker is no longer valid,
  // this call already hides the panel.
  UpdateEverySecond();
}

void UIPanel_ChooseNow::UpdateEverySecond() {
  const CollectCardSystem& cards = CollectCardSystem::Instance();
  // Despite the method's name, a result of true lets the panel stay open, and false hides it. The
  // early return also keeps the time from being updated for a joker that has failed the check.
  if (!cards.CheckJokeyCardOutOfTime(jokeyCardName)) return UISystem::Instance().HideUI(this);
  t_LeftTime->SetText(Texts::Get(FilmLeftTerm) + cards.TimeUntil(cards.GetRecentJokeyCardLeftTime()));
}

}  // namespace tansy
