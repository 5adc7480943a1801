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

COMPONENT(UIPanel_DreamBagPackage)
COMPONENT(UIPanel_DressUpPackage)
COMPONENT(UIPanel_GourmetPackage)
DERIVED_MEMBERS_OF(UIPanel_DreamBagPackage, TimedPackagePanel)
DERIVED_MEMBERS_OF(UIPanel_DressUpPackage, TimedPackagePanel)
DERIVED_MEMBERS_OF(UIPanel_GourmetPackage, TimedPackagePanel)
DERIVED_MEMBERS_OF(TimedPackagePanel, GiftPackagePanel, uINovicePackageItem, text_des, text_countDown,
                   text_gemNum, text_discount, text_discount_suffix, rewardGrid, btn_close)

namespace {

/// So long the rewards are seen flying.
constexpr float SecondsToLeave = 1;

}  // namespace

void TimedPackagePanel::OnInitUI() {
  UIPanelBase::OnInitUI();
  uINovicePackageItem->Object().SetActive(false);
  btn_close->Clicked.Add(this, &TimedPackagePanel::HideUI);
  TakeBy(btn_Buy, [this] { Buy(); });
}

Routine TimedPackagePanel::OnShowUI() {
  co_await UIPanelBase::OnShowUI();
  RefreshData();
  if (!m_GiftDefinition) co_return;
  RefreshPackageUI();
  SetTimeOffset();
  Open();
}

void TimedPackagePanel::HideUI() {
  UISystem::Instance().HideUI(
      this, [] { OspreyCore::UI_Manager::Instance()->InvokeRefreshEvent("", "UnFoldControl"); });
}

void TimedPackagePanel::RefreshPackageUI() {
  RefreshLanguageText();
  for (const MergeRewardItem& reward : m_GiftDefinition->CoinOrGemRewardList)
    if (reward.IsRewardGems()) text_gemNum->SetText("+" + reward.ShowRewardCountTxt());
  const std::vector<MergeRewardItem>& items = m_GiftDefinition->ItemRewardList;
  for (size_t i = 0; i < items.size(); ++i) {
    if (i == uINovicePackageItems.size())
      uINovicePackageItems.push_back(
          uINovicePackageItem->Object().Clone(rewardGrid)->Get<UINovicePackageItem>());
    uINovicePackageItems[i]->Object().SetActive(true);
    uINovicePackageItems[i]->SetData(items[i]);
  }
}

void TimedPackagePanel::RefreshLanguageText() {
  text_des->SetText(Texts::Get("Obj/GiftBag/Novice/Describe"));
  text_title->SetText(Texts::Get(m_GiftDefinition->GiftName));
  text_discount_suffix->SetText(Texts::Get("Obj/Shop/Title/Part2Text5"));
}

void TimedPackagePanel::SetTimeOffset() {
  timeOffset = GiftPackageManager::Instance().PushGiftEndTime;
  ShowTimeLeft();
}

void TimedPackagePanel::ShowTimeLeft() {
  text_countDown->SetText(
      MyTimer::ReturnTextUntilSecond_MaxShowTwo(timeOffset - TimerSystem::ServerUtcNow()));
}

void TimedPackagePanel::OnSecond() {
  if (timeOffset >= TimerSystem::ServerUtcNow()) return ShowTimeLeft();
  if (!TryEnd()) return;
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
