// The part of `UIPanel_Merge` that controls the info bar below the board. The bar shows the selected item and
// buttons for what the player can do with it.

#include "game/board/view/UIPanel_Merge.h"

#include <algorithm>
#include <string>
#include <utility>

#include "base/Format.h"
#include "base/Numbers.h"
#include "engine/assets/Texts.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "game/board/AroundBoard.h"
#include "game/board/items/MergeItemDefinition.h"
#include "game/board/items/MergeTwoSystem.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/board/rules/InfoBarContent.h"
#include "game/board/rules/MergeController.h"
#include "game/board/tips/ShowItemInfo.h"
#include "game/board/tips/UIPanelData_FixSell.h"
#include "game/board/view/MergeItem.h"
#include "game/orders/cards/UI_TaskItem.h"
#include "game/shell/audio/AudioManager.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/names/Consts.h"
#include "game/shell/names/EventActionConsts.h"
#include "game/shell/panels/UISystem.h"
#include "game/shell/services/AdManager.h"
#include "game/shell/time/MyTimer.h"
#include "game/shell/tools/ExtensionTool.h"
#include "game/shell/wallet/Currencies.h"
#include "game/widgets/cells/ShowTag.h"
#include "sdk/foundation/core/EventManager.h"
#include "sdk/foundation/core/TimerSystem.h"
#include "sdk/foundation/services/RemoteConfigSystem.h"

namespace tansy {

using Osprey::EventManager::EventManager;
using Osprey::Timer::TimerSystem;

namespace {

using Action = InfoBarContent::Action;
using Board = UIPanel_Merge;
using ItemRef = std::shared_ptr<MergeItemData>;

Wording Term(int number) { return Texts::Get("Obj/Eliminate/InfoBar/Button" + std::to_string(number)); }

std::string Reason(const char* what) {
  return what + EnumText(MergeLevelManager::Instance().CurrentLevelType());
}

/// Returns the selected item; nullptr if none is selected or the item is no longer on its cell, for instance
/// because an order has taken it.
ItemRef SelectedItem(const Board& screen) {
  const auto board = MergeLevelManager::Instance().CurrentMapData;
  const ItemRef item = screen.mergeController ? screen.mergeController->currentSelectItemData : nullptr;
  const ItemRef* const there = board && item ? board->itemDataDict.Find(item->GridPos) : nullptr;
  return there && *there == item && item->Definition ? item : nullptr;
}

int32_t SellValueOf(const MergeItemData& item) { return item.Definition->SellValue.value_or(0); }

// --- The actions of the buttons --------------------------------------------------------------

void Unlock(Board& screen, const ItemRef& item) {
  const bool isBubble = item->IsInBubble;
  if (!isBubble && !item->IsLocked) return;
  const int32_t price = isBubble ? item->Definition->BubbleUnlockCost : item->Definition->UnLockCost;
  if (!Currencies::CanAffordOrTip(CurrencyID::Gems, price))
    return AudioManager::PlayEffect(&AudioClipSO::Button);
  if (!Currencies::Spend(CurrencyID::Gems, price, Reason(isBubble ? "BubbleUnlock" : "LockedObjUnlock")))
    return;
  if (isBubble) {
    Around->bubbleOpened.Raise();
    item->SetData_OpenBubble();
  } else {
    AudioManager::PlayEffect(&AudioClipSO::Break_Cobweb);
    item->SetData_OpenPack();
    screen.mergeController->OpenNearBox(item->GridPos);
    AudioManager::PlayEffect(&AudioClipSO::Break_Box);
  }
  screen.RefreshSelectItemInfo();
}

void Sell(Board& screen, const ItemRef& item) {
  AudioManager::PlayEffect(&AudioClipSO::Button);
  if (item->Definition->RarityType == ItemRarityType::Common)
    screen.FixSellItem();
  else if (item->Definition->RarityType == ItemRarityType::Rare)
    UISystem::Instance().ShowUI(std::make_shared<UIPanelData_FixSell>(item->PrefabName));
}

void TakeBack(Board& screen) {
  const ItemRef item = screen.lastSellItemData;
  if (!item) return;
  AudioManager::PlayEffect(&AudioClipSO::Button);
  MergeController& rules = *screen.mergeController;
  // Looks for a free cell, since another item may have taken the cell of the sold one.
  Osprey::IntVector2 cell;
  if (!rules.TryGetNearEmptyGrid(item->GridPos, cell, true)) return;
  const int32_t price = SellValueOf(*item);
  if (price > 0) {
    if (!Currencies::CanAffordOrTip(CurrencyID::Coins, price) ||
        !Currencies::Spend(CurrencyID::Coins, price, "revoke"))
      return;
    // These events tell other features how many coins the player has earned and spent. An undone sale must
    // not count, so its price is subtracted from both numbers.
    EventManager::ExecuteEvent(EventActionConsts::MapEvent_AddCoin, -price);
    EventManager::ExecuteEvent(EventActionConsts::MapEvent_SpendCoin, -price);
  }
  MergeLevelManager::Instance().CurrentMapData->ChangeItemData(cell, item, true);
  const Ref<MergeItem> view = rules.CreateItem_WithData(item);
  rules.SetCurrentSelectData(item);
  if (view)
    rules.ShowWithTween_BoxSelected(view->GetNode().Position(), nullptr, /*needFirstShrink=*/false,
                                    /*delay=*/0);
}

void ClearCooldown(Board& screen, const ItemRef& item) {
  AudioManager::PlayEffect(&AudioClipSO::Button);
  // Updates the item first: its cooldown may have ended since the button was shown, and the player must not
  // pay for nothing.
  item->TryRefreshChargeDate_ByInfiniteContainer();
  if (item->IsInCD()) {
    const int32_t price = screen.isTutorialFreeClearCD
                              ? 0
                              : std::clamp(item->GetClearCDCost(), 0, std::max(screen.ClearCDGemCost, 0));
    if (price > 0) {
      if (!Currencies::CanAffordOrTip(CurrencyID::Gems, price) ||
          !Currencies::Spend(CurrencyID::Gems, price, Reason("clearCD")))
        return;
      Around->cooldownEnded.Raise();
    }
    screen.isTutorialFreeClearCD = false;
    item->ClearCD();
    screen.Start(screen.CloseAutoSpawnOut(1, item));
  }
  screen.RefreshSelectItemInfo();
}

void ClearCooldownByVideo(Board& screen, const ItemRef& item) {
  AudioManager::PlayEffect(&AudioClipSO::Button);
  const auto shorten = [self = Ref<Board>(&screen), item] {
    if (!self) return;
    constexpr int32_t usual = 6000;
    const int32_t seconds =
        Osprey::RemoteConfig::RemoteConfigSystem::GetRemoteConfig_Int("loopcd_reducetime");
    self->adReduceTime = seconds > 0 ? seconds : usual;
    item->ClearCD(self->adReduceTime, /*save=*/true, /*refresh=*/true);
    self->RefreshSelectItemInfo();
  };
  AdManager::PlayAd(screen.btn_ClearCDByAD->GetNode().Position(), AdManager::ADTag::ClearItemCD, shorten);
}

void OpenBox(Board& screen, const ItemRef& item) {
  AudioManager::PlayEffect(&AudioClipSO::Break_Box);
  item->StartOpenDelay();
  screen.RefreshSelectItemInfo();
}

void SwitchDoubleEnergy(Board& screen, const ItemRef& /*item*/) {
  MergeTwoSystem::SetDoubleEnergy(!MergeTwoSystem::DoubleEnergyType());
  screen.RefreshSelectItemInfo();
  UISystem::Instance().ShowUI(Consts::UIPanel_ActiveDoubleEnergyTip, UIShowLayer::TopPopup);
}

/// Uses the selected portal: opens the dress-up event, or gives the player a coin if the event isn't running.
void GoThroughDoor(Board& screen, const ItemRef& item) { screen.mergeController->UsePortal(item); }

struct BarButton {
  Ref<Button> Board::*button;
  void (*act)(Board&, const ItemRef&);
  /// The action for which the button is shown. nullopt for two buttons that are never shown: the one for
  /// watching a video ad, and the one for using a portal.
  std::optional<Action> action;
  int captionTerm = 0;
  Ref<Text> Board::*caption = nullptr;
  Ref<Text> Board::*price = nullptr;
};
const BarButton Buttons[] = {
    {&Board::btn_Unlock, Unlock, Action::Unlock, 1, &Board::text_Des_Unlock, &Board::text_Cost_Unlock},
    {&Board::btn_OpenBox, OpenBox, Action::OpenBox, 5, &Board::text_Des_OpenBox},
    {&Board::btn_ClearCD, ClearCooldown, Action::ClearCD, 4, &Board::text_Des_ClearCD,
     &Board::text_Cost_ClearCD},
    {&Board::btn_DoubleEnergy, SwitchDoubleEnergy, Action::DoubleEnergy},
    {&Board::btn_Sell, Sell, Action::Sell, 2, &Board::text_Des_Sell, &Board::text_Cost_Sell},
    {&Board::btn_Delete, Sell, Action::Delete},
    {&Board::btn_ClearCDByAD, ClearCooldownByVideo},
    {&Board::btn_Door, GoThroughDoor},
};

/// Shows the buttons of the listed actions and hides all others.
void ShowButtons(Board& screen, const std::vector<Action>& actions) {
  for (const BarButton& one : Buttons)
    (screen.*one.button)->Object().SetActive(one.action && std::ranges::count(actions, *one.action) > 0);
}

}  // namespace

void UIPanel_Merge::InitInfoBar() {
  for (const BarButton& one : Buttons) {
    // A player who goes on tapping means it. But if another button of the same item appears under their
    // finger, they have to pause before it may cost gems, or sell what they have just paid for.
    const bool costsGems = one.action == Action::Unlock || one.action == Action::ClearCD;
    const double longestRest = costsGems ? TapRest::UntilPause : 1.25;
    ConnectButton(this->*one.button, [act = one.act, costsGems, longestRest](Board& screen) {
      const ItemRef item = SelectedItem(screen);
      if (!item) return;
      // Several quick taps count as one, unless the player has chosen another item in between.
      if (std::exchange(screen.barItem_, item).lock() != item) screen.barRest_.End();
      if (!screen.barRest_.AcceptTap(longestRest)) return;
      // A player who insists has noticed the price, and needn't pause. But if the refused tap bounces, the
      // second one must not count either. It comes up to 0.4 seconds later.
      if (costsGems && !screen.freeRest_.AcceptTap(/*longest=*/1.4)) return screen.barRest_.End();
      if (costsGems)
        screen.freeRest_.End();
      else
        screen.freeRest_.Begin();
      act(screen, item);
    });
  }
  ConnectButton(btn_RevokeSell, [](Board& screen) {
    if (!screen.barRest_.IsOver()) return;
    // The item comes back and is selected, so the second tap of a double tap would sell it again.
    screen.barRest_.Begin();
    screen.barItem_ = screen.lastSellItemData;
    TakeBack(screen);
  });
}

void UIPanel_Merge::RefreshSelectItemInfo() {
  lastSellItemData = nullptr;
  // From here on, the last sale can't be undone. The cell of the sold item needn't stay free any more, so
  // generators may again give items without a tap.
  if (mergeController) mergeController->isRevoking = false;
  BubbleDieTime = ChargeOverTime = DateTime::Min;
  const ItemRef item = SelectedItem(*this);
  const InfoBarContent content = item ? InfoBarContent::Of(*item) : InfoBarContent();
  SwallowParent->SetActive(false);
  btn_RevokeSell->Object().SetActive(false);
  if (!item) selectBox->Object().SetActive(false);

  const std::string picture = item ? item->PrefabName : "InfoBarHint";
  if (!showTip_Icon_.Shows(picture)) {
    showTip_Icon_.Show(picture, showTip_ItemBg);
    // Shows the info button. `RefreshPrefabName` hides it again if there is nothing to explain.
    btn_ItemTips->Object().SetActive(true);
    btn_ItemTips->RefreshPrefabName(picture);
  }
  btn_ItemTips->item = item;
  ShowTag(showTip_Time, content.openTime);
  ShowTag(showTip_State, content.state);
  showTip_ItemDescribe->SetText(item ? content.text : Texts::Get("Obj/Eliminate/Mainl/Text"));

  btnLayout->SetActive(!content.actions.empty());
  ShowButtons(*this, content.actions);
  for (const BarButton& one : Buttons) {
    if (one.caption) (this->*one.caption)->SetText(Term(one.captionTerm));
    if (one.price) (this->*one.price)->SetText(Format("{0:n0}", content.price));
  }
  gO_DoubleEnergy_On->SetActive(MergeTwoSystem::DoubleEnergyType());
  gO_DoubleEnergy_Off->SetActive(!MergeTwoSystem::DoubleEnergyType());

  const bool isResting = btn_ClearCD->Object().ActiveSelf();
  if (item && item->IsInBubble && btn_Unlock->Object().ActiveSelf()) {
    BubbleDieTime = item->bubbleDieTime;
    const int32_t left = Truncate(ExtensionTool::RemainTime(BubbleDieTime).TotalSeconds());
    // Always show minutes, since "Keep it 52" would look like a price.
    text_Des_Unlock->SetText(Format(Term(3), Format("{0}:{1:00}", left / 60, left % 60)));
  } else if (isResting) {
    ChargeOverTime = TimerSystem::UtcNow().AddSeconds(item->GetCdSeconds());
    ClearCDGemCost = content.price;
  }
  showTip_State->GetNode().Parent()->Object().Get<Image>()->SetStyle(isResting ? "tag.sky" : "tag");
}

void UIPanel_Merge::UpdateInfoBar() {
  // Updates the whole info bar, since its countdowns change every second and the item itself may have
  // changed.
  if (SelectedItem(*this)) RefreshSelectItemInfo();
}

void UIPanel_Merge::FixSellItem() {
  const ItemRef item = SelectedItem(*this);
  if (!item) return;
  mergeController->SellSelectedItem();
  mergeController->HideWithTween_BoxSelected();
  lastSellItemData = item;
  const int32_t value = SellValueOf(*item);
  Currencies::Add(CurrencyID::Coins, value, "sell", true);
  ShowButtons(*this, {});
  btn_RevokeSell->Object().SetActive(true);
  showTip_ItemDescribe->SetText(Term(value > 0 ? 12 : 13));
}

Routine UIPanel_Merge::CloseAutoSpawnOut(float seconds, std::shared_ptr<MergeItemData> item) {
  const Ref<MergeItem> view = item ? item->ItemGO : Ref<MergeItem>();
  if (!view) co_return;
  view->canSpawn = false;
  co_await Seconds(seconds);
  if (view) view->canSpawn = true;
}

}  // namespace tansy
