#include "game/economy/gifts/TimedPackagePanel.h"

#include "engine/assets/Texts.h"
#include "game/economy/gifts/GiftPackageDefinition.h"
#include "game/economy/gifts/GiftPackageManager.h"
#include "game/shell/panels/UISystem.h"
#include "game/shell/time/MyTimer.h"
#include "sdk/foundation/core/TimerSystem.h"
#include "toolkit/ui_animation/UI_Manager.h"

namespace tansy {

using Osprey::Timer::TimerSystem;

DERIVED_MEMBERS_OF(TimedPackagePanel, GiftPackagePanel, text_des, text_countDown, text_discount, rewardGrid,
                   btn_close)

namespace {

/// Seconds from the end of the offer until the panel closes. If the player has taken the pack, they see the
/// rewards fly in this time.
constexpr float SecondsToLeave = 1;

}  // namespace

void TimedPackagePanel::OnInitUI() {
  UIPanelBase::OnInitUI();
  btn_close->Clicked.Add(this, &TimedPackagePanel::HideUI);
  TakeBy(btn_Buy, [this] { Buy(); });
}

Routine TimedPackagePanel::OnShowUI() {
  RefreshData();
  // `m_GiftDefinition` is null if no pack is on offer any more. The last offer may have ended while the panel
  // was waiting to open.
  if (!m_GiftDefinition) HideUI();
  co_await UIPanelBase::OnShowUI();
  if (!m_GiftDefinition) co_return;
  RefreshLanguageText();
  RefreshPackageUI();
  SetTimeOffset();
  Open();
}

void TimedPackagePanel::HideUI() {
  UISystem::Instance().HideUI(
      this, [] { OspreyCore::UI_Manager::Instance()->InvokeRefreshEvent("", "UnFoldControl"); });
}

void TimedPackagePanel::RefreshLanguageText() {
  text_des->SetText(Texts::Get("Obj/GiftBag/Novice/Describe"));
  text_title->SetText(Texts::Get(m_GiftDefinition->GiftName));
}

// --- Time ------------------------------------------------------------------------------------

DateTime TimedPackagePanel::EndOfOffer() const {
  return TimerSystem::ServerUtcNow() + GiftPackageManager::Instance().TimeLeft();
}

void TimedPackagePanel::SetTimeOffset() {
  timeOffset = EndOfOffer();
  ShowTimeLeft();
}

Wording TimedPackagePanel::TimeLeft() const { return MyTimer::TextUntil(timeOffset); }
void TimedPackagePanel::ShowTimeLeft() { text_countDown->SetText(TimeLeft()); }

void TimedPackagePanel::OnSecond() {
  if (timeOffset >= TimerSystem::ServerUtcNow())
    ShowTimeLeft();
  else if (TryEnd())
    TimeOut();
}

// --- The end of the offer ----------------------------------------------------------------------

void TimedPackagePanel::TimeOut() {
  if (IsOnOffer()) GiftPackageManager::Instance().TimeOutPushNextGiftPackage();
  HideAfter(SecondsToLeave);
}

void TimedPackagePanel::Buy() {
  if (!IsOnOffer()) return HideUI();
  Grant(rewardGrid->Position());
  GiftPackageManager::Instance().BuyPushNextGiftPackage();
  HideAfter(SecondsToLeave);
}

}  // namespace tansy
