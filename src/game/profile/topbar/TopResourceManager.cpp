/*
 * Keeps the cells of the top bar in step with the wallet. `OnCreate` registers one refresh event
 * for each value and one for all of them; their handlers read the amount from `Currencies` and
 * hand it to the cell, which does its own animation. `OnActivate` runs the same setters directly.
 * The cell components are looked up on first use and then kept.
 */
#include "game/profile/topbar/TopResourceManager.h"

#include "game/economy/shop/ShopSystem.h"
#include "game/goals/experience/UI_Main_Experience.h"
#include "game/profile/topbar/TopResourceBar.h"
#include "game/profile/topbar/UI_Currency_Item.h"
#include "game/shell/audio/AudioManager.h"
#include "game/shell/panels/InternalShopData.h"
#include "game/shell/panels/UISystem.h"
#include "game/shell/wallet/Currencies.h"
#include "sdk/foundation/ui/extension/UIButtonScale.h"
#include "toolkit/ui_animation/UI_Manager.h"

namespace tansy {

COMPONENT(TopResourceManager)
DERIVED_MEMBERS_OF(TopResourceManager, UIPanelBase, gO_Exp, gO_Energy, gO_TaskCoin, gO_Gem, btn_Shop,
                   shopRedPoint)

using OspreyCore::UI_Manager;

void TopResourceManager::OnCreate() {
  RegisterEvents();
  btn_Shop->Clicked.Add(this, &TopResourceManager::OpenShop);
  shopBtnScale = btn_Shop->Get<Osprey::UIExtension::UIButtonScale>();
  ShopSystem::Instance().refreshShopRedPoint.Add(this, [this](bool show) { shopRedPoint->SetActive(show); });
}

void TopResourceManager::OnActivate() {
  // The experience bar jumps to its value here, because the change didn't just happen before the
  // player's eyes. The refresh events animate it.
  SetExperienceValue(false);
  SetTaskCoinValue(Currencies::Coins());
  SetGemValue(Currencies::Gems());
  SetEnergyValue(Currencies::Energy());
}

void TopResourceManager::RegisterEvents() {
  // Registers `refresh` under one event name. The handler ignores the event's text and keeps a
  // copy of `refresh`, because the local lambdas are gone once `RegisterEvents` returns.
  const auto follow = [this](const char* group, auto refresh) {
    UI_Manager::Instance()->RegisterRefreshEvent(
        Object(), UI_Manager::Handler(this, [refresh](const std::string&) { refresh(); }), group);
  };
  const auto exp = [this] { SetExperienceValue(true); };
  const auto coins = [this] { SetTaskCoinValue(Currencies::Coins()); };
  const auto gems = [this] { SetGemValue(Currencies::Gems()); };
  const auto energy = [this] { SetEnergyValue(Currencies::Energy()); };
  follow("RefreshCurrency_Exp", exp);
  follow("RefreshCurrency_Coins", coins);
  follow("RefreshCurrency_Gems", gems);
  follow("RefreshCurrency_Energy", energy);
  follow("RefreshCurrency_All", [exp, coins, gems, energy] {
    exp();
    coins();
    gems();
    energy();
  });
}

void TopResourceManager::OnDispose() {
  // The manager may already have been destroyed, for example when the game shuts down.
  if (const Ref<UI_Manager> manager = UI_Manager::Instance()) manager->UnRegisterRefreshEvent(Object());
}

void TopResourceManager::SetExperienceValue(bool animate) {
  if (!ui_Exp) ui_Exp = gO_Exp->Get<UI_Main_Experience>();
  if (ui_Exp) ui_Exp->SetSlider(animate);
}

// `cell` is a reference to the member that caches the component, so the search on the object
// happens only until it succeeds. If the component is missing, the value is dropped.
void TopResourceManager::SetCell(Ref<UI_Currency_Item>& cell, const Ref<SceneObject>& object, int value) {
  if (!cell) cell = object->Get<UI_Currency_Item>();
  if (cell) cell->SetCurrencyInfo(value);
}

void TopResourceManager::OpenShop() {
  // Choose the page before the flag is cleared in the next line. The tutorial thus affects one tap
  // only; later taps open the shop without a particular page.
  const auto page = *IsTutoringShopFree ? TopResourceType::MainLineItem : TopResourceType::NONE;
  *IsTutoringShopFree = false;
  UISystem::Instance().ShowUI(std::make_shared<InternalShopData>(page));
  AudioManager::PlayEffect(&AudioClipSO::Button);
}

void TopResourceManager::SetAllBTNActive(bool active) {
  // Goes through `SetBtnAct`, which keeps the coin button disabled even if `active` is true.
  for (const Ref<SceneObject>& cell : {gO_TaskCoin, gO_Energy, gO_Exp, gO_Gem})
    if (const Ref<TopResourceBar> bar = cell->Get<TopResourceBar>()) bar->SetBtnAct(active);
  btn_Shop->SetEnabled(active);
  if (shopBtnScale) shopBtnScale->SetEnabled(active);
}

void TopResourceManager::SetFlyPos() {
  // `std::exchange` returns the old value, so only the first call gets past this line.
  if (std::exchange(isInit, true)) return;
  expStartPos = gO_Exp->GetNode().Position();
  energyStartPos = gO_Energy->GetNode().Position();
  coinStartPos = gO_TaskCoin->GetNode().Position();
  gemStartPos = gO_Gem->GetNode().Position();
}

}  // namespace tansy
