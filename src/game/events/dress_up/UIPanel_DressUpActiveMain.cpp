/*
 * Puts the event on the map and runs its shop panel. Two map entries ask the event manager whether
 * to show their buttons and what time to count down to. On the panel, `RefreshPage` rebuilds the
 * shop, counts the owned decorations and derives the progress target and the reward marks from
 * that count. `OnFrame` then moves the bar towards the target and renews the countdown once a
 * second.
 */
#include "game/events/dress_up/UIPanel_DressUpActiveMain.h"

#include <algorithm>

#include "engine/assets/Texts.h"
#include "engine/core/Clock.h"
#include "game/events/dress_up/DressUpActiveManager.h"
#include "game/events/dress_up/UI_DressUpActiveShopItem.h"
#include "game/events/theme_tasks/UI_ThemeTask_StageReward.h"
#include "game/map/decorations/DressupSystem.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/names/Consts.h"
#include "game/shell/names/Terms.h"
#include "game/shell/panels/MapEntry.h"
#include "game/shell/panels/UISystem.h"
#include "game/shell/time/MyTimer.h"
#include "game/widgets/bars/ShowProgress.h"
#include "game/widgets/cells/MakeCell.h"
#include "sdk/foundation/core/TimerSystem.h"

namespace tansy {

COMPONENT(UIPanel_DressUpActiveMain)
DERIVED_MEMBERS_OF(UIPanel_DressUpActiveMain, UIPanelBase, CoinIcon, t_Title, t_Time, t_Describe, img_Coin,
                   t_CoinCount, s_ProgressBar, rewardList, ScrollViewRect, shopContentTrans, btn_GoTO, t_GoTO,
                   btn_Illustrate, btn_close)
COMPONENT(UIPanel_DressUpActiveMain_Christmas)
DERIVED_MEMBERS_OF(UIPanel_DressUpActiveMain_Christmas, UIPanel_DressUpActiveMain)

namespace {

using Manager = DressUpActiveManager;

// If the active event is of another type, a tap on the map button opens nothing.
void ShowEvent() {
  if (Manager::Instance().ActiveType == Manager::DressUpActiveType::christmas)
    MapEntry::Opens(Consts::UIPanel_DressUpActiveMain_Christmas)();
}

// `DateTime::Min` stands for an end time that is not set. The caller's placeholder replaces the
// countdown then.
Wording TimeUntil(const DateTime& end, const char* unset) {
  return end == DateTime::Min ? Wording(unset) : MyTimer::TextUntil(end);
}

const AddMapEntry EventEntry({.button = "BTN_DressUpActive",
                              .tap = &ShowEvent,
                              .isShown = [] { return Manager::Instance().IsReached(); },
                              .label = [] { return TimeUntil(Manager::Instance().EndTime, "DressUpActive"); },
                              .update =
                                  [] {
                                    Manager::Instance().GetIsOpenDressUPActive();
                                    Manager::Instance().ChickGift();
                                  }});
const AddMapEntry GiftEntry(
    {.button = "BTN_DressUpActiveGift",
     .tap = [] { Manager::Instance().OpenGiftPage(); },
     .isShown = [] { return Manager::Instance().IsReached() && Manager::Instance().HasGift(); },
     .label = [] { return TimeUntil(Manager::Instance().endGiftTime, "DressUpActiveGift"); }});

}  // namespace

void UIPanel_DressUpActiveMain::OnInitUI() {
  UIPanelBase::OnInitUI();
  HideBy(btn_close);
  // This button has two jobs: the same tap closes the panel and enters the merge page through the
  // handler below.
  HideBy(btn_GoTO);
  btn_GoTO->Clicked.Add(this, [] { Manager::Instance().EnterActiveMergePage(); });
  btn_Illustrate->Clicked.Add(this, &UIPanel_DressUpActiveMain::ShowIllustrate);
}

Routine UIPanel_DressUpActiveMain::OnShowUI() {
  RefreshPage();
  ScrollViewRect->SetScrolled(Axis::Vertical, 0);
  // `RefreshPage` has to run before this, because it computes `sliderValue`. The bar opens at its
  // target, so only progress made while the panel is open is animated.
  s_ProgressBar->SetValue(sliderValue);
  co_await UIPanelBase::OnShowUI();
}

void UIPanel_DressUpActiveMain::RefreshPage() {
  Manager& event = Manager::Instance();
  ShowTime();
  t_Describe->SetText(Texts::Get(event.NowActive->Description));
  t_Title->SetText(Texts::Get(event.NowActive->Title));
  t_GoTO->SetText(Texts::Get(Terms::PlayNow));
  // This call also sets `buyCount`, so it must stay ahead of the share and the reward marks below.
  ShowShop();
  img_Coin->SetSprite(CoinIcon);
  t_CoinCount->SetText(std::to_string(event.AllCoin));
  const auto all = static_cast<int32_t>(event.AllShopItem->size());
  sliderValue = ShareOf(buyCount, all);
  UI_ThemeTask_StageReward::ShowAll(showCountReward, rewardList, event.NowActive->ExchangeRateReward,
                                    buyCount, all);
  // Hide the button on the day after the event, when only the shop is open.
  btn_GoTO->Object().SetActive(event.GetIsOpenDressUPActive());
}

void UIPanel_DressUpActiveMain::ShowTime() const {
  const DateTime end = Manager::Instance().EndTime;
  // Show no countdown on the day after the event, when only the shop is open.
  const bool isOver = end != DateTime::Min && end <= Osprey::Timer::TimerSystem::ServerUtcNow();
  // An end time that is not set does not count as over and gets the placeholder, while one that
  // has passed gets an empty text.
  t_Time->SetText(isOver ? Wording() : TimeUntil(end, "0d0h"));
}

void UIPanel_DressUpActiveMain::ShowShop() {
  const std::string stage = Manager::Instance().GetShopStage();
  const auto isOwned = [](const auto& item) {
    return DressupSystem::Instance().ChickDressInSave(item->PrefabName);
  };
  // The count covers the whole shop, including items of stages that are not open now.
  buyCount = static_cast<int32_t>(std::ranges::count_if(*Manager::AllShopItem, isOwned));
  ShowCells(ShopItemList, shopContentTrans, *Manager::AllShopItem,
            [&](UI_DressUpActiveShopItem& cell, const auto& item) {
              // Set this before `InitShopItem`, which refreshes the cell and uses `unlock` to
              // choose between the buy and the locked state.
              cell.unlock = item->AreaId == stage;
              // An item without a definition makes `InitShopItem` return false, which hides its
              // cell.
              cell.Object().SetActive(cell.InitShopItem(item->PrefabName, item->Cost, CoinIcon, this));
            });
}

void UIPanel_DressUpActiveMain::ChickRateReward() const {
  // The rewards are found by the exact count. With entries for 3 and 6, owning 3 gives the first
  // one, and owning 4 or 5 gives nothing.
  const std::string* const reward = Manager::NowActive->ExchangeRateReward.Find(buyCount);
  if (!reward) return;
  GameManager::Instance()->Give({.rewards = {{*reward, 1}},
                                 .show = RewardShow::Flight,
                                 .from = UI_ThemeTask_StageReward::PlaceOf(showCountReward, 0)});
}

void UIPanel_DressUpActiveMain::ShowIllustrate() {
  UISystem::Instance().ShowUI("UIPanel_DressUpActiveHelp_Christmas", UIShowLayer::TopPopup);
}

void UIPanel_DressUpActiveMain::OnFrame() {
  // The bar only moves up, by 0.1 per second, so going from 0.25 to 0.5 takes about 2.5 seconds.
  if (s_ProgressBar->Value() < sliderValue)
    s_ProgressBar->SetValue(s_ProgressBar->Value() + 0.1f * Clock::Dt());
  TimeClock += Clock::Dt();
  if (TimeClock < 1) return;
  // Subtracting keeps the remainder for the next second: 1.02 becomes 0.02. As `TimeClock` starts
  // at 1, the first frame already renews the countdown.
  TimeClock -= 1;
  ShowTime();
}

}  // namespace tansy
