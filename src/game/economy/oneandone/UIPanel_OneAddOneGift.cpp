/*
 * Shows the offer held by `OneAndOneGiftPack` and passes taps on to it; the panel itself stores
 * only the cells and the end of the offer it was filled with. That end serves as the identity of
 * the offer: the countdown and both buttons compare it with the present one before they act. The
 * map button, registered here too, opens the panel and uses the same countdown text.
 */
#include "game/economy/oneandone/UIPanel_OneAddOneGift.h"

#include <algorithm>

#include "engine/assets/Texts.h"
#include "game/economy/oneandone/OneAndOneGiftPack.h"
#include "game/economy/packs/UI_RewardItem.h"
#include "game/shell/assets/AssetSystem.h"
#include "game/shell/names/Consts.h"
#include "game/shell/names/Terms.h"
#include "game/shell/panels/MapEntry.h"
#include "game/shell/panels/UISystem.h"
#include "game/shell/time/MyTimer.h"
#include "sdk/foundation/core/TimerSystem.h"

namespace tansy {

using Osprey::Timer::TimerSystem;

COMPONENT(UIPanel_OneAddOneGift)
DERIVED_MEMBERS_OF(UIPanel_OneAddOneGift, UIPanelBase, t_title, t_desc, btn_close, btn_buy, txt_Claimed,
                   txt_Free, t_CountDown, btn_free, go_lockfree, go_nobuy, trans_buyPart, trans_freePart)

namespace {

Wording TimeLeft() { return MyTimer::TextUntil(OneAndOneGiftPack::Instance().endTime); }

// `isShown` and `label` are functions, so the map button can follow the offer as it opens, runs
// and ends.
const AddMapEntry OneAndOneEntry({.button = "Btn_OneAndOne",
                                  .tap = MapEntry::Opens(Consts::UIPanel_OneAddOneGift),
                                  .isShown = [] { return OneAndOneGiftPack::Instance().hasPackOpen; },
                                  .label = &TimeLeft});

}  // namespace

void UIPanel_OneAddOneGift::OnInitUI() {
  UIPanelBase::OnInitUI();
  HideBy(btn_close);
  btn_buy->Clicked.Add(this, &UIPanel_OneAddOneGift::BTNBuyClickEvent);
  btn_free->Clicked.Add(this, &UIPanel_OneAddOneGift::BTNFreeClickEvent);
}

Routine UIPanel_OneAddOneGift::OnShowUI() {
  t_title->SetText(Texts::Get("Package/1and1/Title"));
  t_desc->SetText(Texts::Get("Package/1and1/Content"));
  txt_Claimed->SetText(Texts::Get(Terms::Claimed));
  txt_Free->SetText(Texts::Get("Package/1and1/Button"));
  // Without an open offer, there is nothing to fill in, and `RefreshCountDown` below closes the
  // panel.
  if (OneAndOneGiftPack::Instance().hasPackOpen) {
    InitContent();
    RefreshButtonState();
  }
  TimerSystem::Instance()->OnUpdatePerSecond.Add(this, &UIPanel_OneAddOneGift::RefreshCountDown);
  // Closes the panel if the offer ended while the panel was waiting to open.
  RefreshCountDown();
  co_await UIPanelBase::OnShowUI();
}

Routine UIPanel_OneAddOneGift::OnHideUI() {
  // Matches the `Add` in `OnShowUI`. Otherwise, the timer would keep calling a panel that has
  // closed.
  TimerSystem::Instance()->OnUpdatePerSecond.Remove(this, &UIPanel_OneAddOneGift::RefreshCountDown);
  co_await UIPanelBase::OnHideUI();
}

void UIPanel_OneAddOneGift::InitContent() {
  // Has to be set before the first `RefreshCountDown`, which would otherwise take the offer for
  // another one and close the panel.
  offerEnd_ = OneAndOneGiftPack::Instance().endTime;
  const OneAndOneGiftConfig& offer = OneAndOneGiftPack::Instance().currentConfig;
  Fill(offer.buyRewards, buyItem, trans_buyPart);
  Fill(offer.freeRewards, freeItem, trans_freePart);
}

// Reuses existing cells and creates only those that are lacking. With two cells and three rewards,
// it adds one; with three cells and two rewards, it hides the third.
void UIPanel_OneAddOneGift::Fill(const std::vector<MergeRewardItem>& rewards,
                                 std::vector<Ref<UI_RewardItem>>& cells, const Ref<Node>& parent) {
  while (cells.size() < rewards.size()) {
    const Ref<SceneObject> cell = AssetSystem::Instance().Instantiate(Consts::UI_RewardItem, parent);
    if (!cell) return;
    cells.push_back(cell->Get<UI_RewardItem>());
  }
  for (size_t i = 0; i < cells.size(); ++i) {
    cells[i]->Object().SetActive(i < rewards.size());
    if (i < rewards.size()) cells[i]->SetReward(rewards[i]);
  }
}

// Switches between two states: before the purchase, the buy button and the cover of the free pack
// are visible; afterwards, the free button and the cover of the first pack.
void UIPanel_OneAddOneGift::RefreshButtonState() {
  const bool isBuy = OneAndOneGiftPack::Instance().isBuy;
  btn_buy->Object().SetActive(!isBuy);
  go_nobuy->SetActive(isBuy);
  go_lockfree->SetActive(!isBuy);
  btn_free->Object().SetActive(isBuy);
}

void UIPanel_OneAddOneGift::RefreshCountDown() {
  if (!ShowsPresentOffer()) return UISystem::Instance().HideUI(this);
  t_CountDown->SetText(TimeLeft());
}

bool UIPanel_OneAddOneGift::ShowsPresentOffer() const {
  const OneAndOneGiftPack& offer = OneAndOneGiftPack::Instance();
  return !IsHiding && offer.hasPackOpen && offer.endTime == offerEnd_;
}

void UIPanel_OneAddOneGift::BTNBuyClickEvent() {
  // The check comes first because `Buy` acts on the present offer, which may no longer be the one
  // on the screen.
  if (ShowsPresentOffer() && OneAndOneGiftPack::Instance().Buy()) RefreshButtonState();
}

void UIPanel_OneAddOneGift::BTNFreeClickEvent() {
  // `ClaimFree` has already refreshed the offer by the time it returns, so the contents of this
  // panel are out of date and it closes.
  if (ShowsPresentOffer() && OneAndOneGiftPack::Instance().ClaimFree()) UISystem::Instance().HideUI(this);
}

}  // namespace tansy
