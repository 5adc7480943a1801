/*
 * Runs the shop panel, which shows one of three pages and fills their sections from the lists of
 * `ShopSystem`. `RefreshShopUI` fills all pages when the panel is shown, and again from `OnFrame`
 * when `TryRefreshAllData` returns true. A daily package goes through a longer path:
 * `BuyDailyPackage` removes it from the list, saves and grants it, a timer then starts
 * `ShowNextDailyPackage`, and this calls `RefreshDailyPackage` for the next one. These steps share
 * `isTweening_`, which turns down further purchases until the last step has ended.
 */
#include "game/economy/shop/UI_InternalShop.h"

#include <algorithm>

#include "engine/assets/Texts.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/layout/Layout.h"
#include "game/economy/packs/PackGrant.h"
#include "game/economy/shop/UI_Shop_DailyGiftPackage.h"
#include "game/economy/shop/UI_Shop_Energy.h"
#include "game/economy/shop/UI_Shop_GemsOrCoins.h"
#include "game/economy/shop/UI_Shop_HotSell.h"
#include "game/economy/shop/UI_Shop_MainLineTaskItem.h"
#include "game/economy/shop/UI_Shop_NoEnergyPackage.h"
#include "game/shell/assets/AssetSystem.h"
#include "game/shell/names/Consts.h"
#include "game/shell/panels/InternalShopData.h"
#include "game/shell/panels/UISystem.h"
#include "game/shell/popups/TextTipSystem.h"
#include "sdk/foundation/core/TimerSystem.h"

namespace tansy {

COMPONENT(UI_InternalShop)
DERIVED_MEMBERS_OF(UI_InternalShop, UIPanelBase, btn_Close, toggle_Gems, toggle_Energy, toggle_Item,
                   itemRedPoint, page_Gems, page_Energy, page_Item, trans_GemsContent, trans_EnergyContent,
                   trans_ItemContent, scrollView)

using Osprey::Timer::TimerSystem;

namespace {

// Used both to shrink the old package and to grow the next one. A full replacement therefore takes
// 2 + 0.7 + 0.7 = 3.4 seconds.
constexpr float SecondsToTurn = 0.7f;
/// Seconds until the next daily package replaces the one that the player has taken. Meanwhile, the icons of
/// the rewards fly.
constexpr float SecondsToFly = 2;

}  // namespace

void UI_InternalShop::LeadTo(TopResourceType page) {
  Ref<UI_InternalShop> shop;
  // A shop that is being hidden counts as closed. Switching its page would do nothing for the
  // player, so it is shown anew.
  if (!UISystem::Instance().TryGetUI(Consts::UI_InternalShop, shop) || shop->IsHiding)
    return UISystem::Instance().ShowUI(std::make_shared<InternalShopData>(page), true);
  shop->LocalPosition(page);
  // The shop was already open and has just switched to another page, on which the player's next tap would
  // take something else. Show a tip with the reason: they don't have enough of the resource that this page
  // sells.
  UISystem::Instance().IgnoreTapsBriefly(/*pause=*/0.8);
  TextTipSystem::Instance().ShowTip(shop->GetNode().Position(), Texts::Get("Shop/NotEnough/Title"),
                                    TextTipColorType::Yellow);
}

void UI_InternalShop::OnCreate() {
  uiType = UIType::Popup;
  // `Changed` also reports that a tab was switched off. Only the tab that is now on may choose the
  // page.
  const auto bind = [this](const Ref<Toggle>& tab, PageType page) {
    tab->Changed.Add(this, [this, page](bool isOn) {
      if (isOn) ChangePage(page);
    });
  };
  bind(toggle_Gems, PageType::Gems);
  bind(toggle_Energy, PageType::Energy);
  bind(toggle_Item, PageType::Item);
  ShopSystem::Instance().refreshShopRedPoint.Add(this, [this](bool show) { itemRedPoint->SetActive(show); });
}

void UI_InternalShop::OnInitUI() {
  UIPanelBase::OnInitUI();
  btn_Close->Clicked.Add(this, &UI_InternalShop::CloseButton);
}

Routine UI_InternalShop::OnShowUI() {
  scrollView->SetInertia(false);
  const auto request = RequestAs<UIPanelDataBase>();
  RefreshShopUI(request ? request->openUIType : TopResourceType::NONE);
  co_await UIPanelBase::OnShowUI();
  // Uses the type that `RefreshShopUI` stored above. Without a request this is `NONE`, which leads
  // to the page of gems.
  LocalPosition(openUIType);
}

Routine UI_InternalShop::OnHideUI() {
  // Ignore taps while the shop closes, since they aren't meant as purchases.
  if (_mainGroup) _mainGroup->SetInteractable(false);
  co_await NextFrame();
  co_await UIPanelBase::OnHideUI();
}

void UI_InternalShop::CloseButton() { UISystem::Instance().HideUI(this); }

// Types other than `Energy` and `MainLineItem` lead to the page of gems. `ChangePage` is called
// directly too, so that the page is right even if the tab was already on and reports no change. A
// second call with the same page gives the same result.
void UI_InternalShop::LocalPosition(TopResourceType type) {
  const bool isEnergy = type == TopResourceType::Energy, isItem = type == TopResourceType::MainLineItem;
  (isEnergy ? toggle_Energy : isItem ? toggle_Item : toggle_Gems)->SetOn(true);
  ChangePage(isEnergy ? PageType::Energy : isItem ? PageType::Item : PageType::Gems);
}

void UI_InternalShop::ChangePage(PageType page) {
  page_Gems->SetActive(page == PageType::Gems);
  page_Energy->SetActive(page == PageType::Energy);
  page_Item->SetActive(page == PageType::Item);
  // The pages share one scroll view, so the position reached on the previous page must not carry
  // over.
  scrollView->SetScrolled(Axis::Vertical, 0);
}

// --- Pages ---------------------------------------------------------------------------------

template <class Section>
const Ref<Section>& UI_InternalShop::GetOrAddSection(Ref<Section>& section, const Ref<Node>& page) {
  // The section is stored in the caller's field, so later calls reuse it. If the prefab can't be
  // instantiated, the field stays null and the next call tries again; callers must check the
  // result.
  if (!section) {
    const Ref<SceneObject> made = AssetSystem::Instance().Instantiate(std::string(TypeName<Section>()), page);
    if (made) section = made->Get<Section>();
  }
  return section;
}

void UI_InternalShop::RefreshShopUI(TopResourceType type) {
  openUIType = type;
  canUpdateDate = true;
  const ShopSystem& shop = ShopSystem::Instance();
  // New sections go to the end of their page, so the order of these calls sets their order when
  // the shop is first filled: the daily package above the gems, the daily offer above the hot
  // items.
  RefreshDailyPackage();
  if (const auto& gems = GetOrAddSection(gems_, trans_GemsContent))
    gems->RefreshUIData(true, shop.gemsPayPackDefList, [](const PayPack& pack, Vec3 from) {
      GrantPack(pack->RewardItems, pack->SaveID, from);
    });
  if (shop.noEnergyPackage && GetOrAddSection(noEnergy_, trans_EnergyContent))
    noEnergy_->RefreshNoEnergyPackage(
        shop.noEnergyPackage, [this](const PayPack& pack, Vec3 from) { BuyNoEnergyPackage(pack, from); });
  if (const auto& energy = GetOrAddSection(energy_, trans_EnergyContent))
    energy->DisplayCurrentEnergyPackage();
  if (const auto& mainLine = GetOrAddSection(mainLine_, trans_ItemContent))
    mainLine->RefreshUIData(shop.mainLineTaskPackDataList);
  RefreshHotSell();
  Layout::RebuildNow(scrollView->Content()->Object());
}

void UI_InternalShop::RefreshDailyPackage() {
  const auto& packs = ShopSystem::Instance().dailyPackageDataList;
  // Do nothing while a package is being replaced. `ShowNextDailyPackage` calls this function again
  // afterwards.
  if (packs.empty() || isTweening_) return;
  // A card that already exists grows to full size, also after `ShowNextDailyPackage` has shrunk it
  // to 0. On the first call there is no card yet, and it is created below without an animation.
  if (dailyPackage_) {
    dailyPackage_->Object().SetActive(true);
    isTweening_ = true;
    Tween::Scale(dailyPackage_->GetNode(), 1, SecondsToTurn).OnComplete(this, [this] {
      isTweening_ = false;
    });
  }
  if (GetOrAddSection(dailyPackage_, trans_GemsContent))
    dailyPackage_->RefreshDailyPackage(
        packs.front(), [this](const PayPack& pack, Vec3 from) { BuyDailyPackage(pack, from); });
}

void UI_InternalShop::RefreshHotSell() {
  const auto& packs = ShopSystem::Instance().hotSellPackDataList;
  if (!packs.empty()) {
    if (GetOrAddSection(hotSell_, trans_ItemContent)) hotSell_->RefreshUIData(packs);
  } else if (hotSell_) {
    AssetSystem::Instance().DestorySceneObject(Consts::UI_Shop_HotSell, hotSell_->Object());
    // Forget the destroyed section, so that `GetOrAddSection` creates a new one once there are hot
    // items again.
    hotSell_ = nullptr;
  }
}

void UI_InternalShop::OnFrame() {
  if (!canUpdateDate) return;
  timer += Clock::Dt();
  if (timer < 1) return;
  // Keeps the remainder, so that the checks don't drift: at 1.02 seconds, 0.02 count towards the
  // next one.
  timer -= 1;
  if (ShopSystem::Instance().TryRefreshAllData()) RefreshShopUI(openUIType);
}

// --- Packs that are granted immediately --------------------------------------------------------

void UI_InternalShop::BuyNoEnergyPackage(const PayPack& pack, Vec3 from) {
  // Save the purchase before granting the package, so that the player can't get it twice if an error occurs.
  ShopSystem::Instance().SaveNoEnergyPackage();
  GrantPack(pack->RewardItems, pack->SaveID, from);
}

void UI_InternalShop::BuyDailyPackage(const PayPack& pack, Vec3 from) {
  if (isTweening_) return;
  ShopSystem& shop = ShopSystem::Instance();
  // Compares by `SaveID`, so another object for the same pack is found too. As with the other
  // package, the purchase is saved before the grant.
  const auto copy = std::ranges::find(shop.dailyPackageDataList, pack->SaveID, &PayPackDefinition::SaveID);
  const bool isListed = copy != shop.dailyPackageDataList.end();
  if (isListed) {
    shop.dailyPackageDataList.erase(copy);
    shop.SaveDailyPackage();
  }
  GrantPack(pack->RewardItems, pack->SaveID, from);
  if (!isListed) return;
  isTweening_ = true;
  // Shows that the package takes no taps until the next one replaces it.
  dailyPackage_->Object().GetOrAdd<CanvasGroup>()->SetAlpha(0.5f);
  TimerSystem::Instance()->AddTimer(SecondsToFly, [self = Ref<UI_InternalShop>(this)] {
    if (self) self->ShowNextDailyPackage();
  });
}

void UI_InternalShop::ShowNextDailyPackage() {
  Tween::Scale(dailyPackage_->GetNode(), 0, SecondsToTurn).OnComplete(this, [this] {
    // The flag must be cleared first, because `RefreshDailyPackage` returns at once while it is
    // set. If no package is left, the card stays hidden at size 0 until a later refresh finds one.
    isTweening_ = false;
    dailyPackage_->Get<CanvasGroup>()->SetAlpha(1);
    if (ShopSystem::Instance().dailyPackageDataList.empty()) dailyPackage_->Object().SetActive(false);
    RefreshDailyPackage();
  });
}

}  // namespace tansy
