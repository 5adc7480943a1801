/*
 * Sells energy and chests of energy for gems, and gives energy for videos. Both purchases for gems
 * take the same path: accept the tap, bring the day's counters up to date, read the price, spend
 * the gems, save the new count, show the next price and give the reward. The order matters, since
 * the price comes from `PlayerData` and has to be read after the daily refresh. The video needs no
 * gems, and its reward is given by the callback of the ad.
 */
#include "game/economy/shop/UI_Shop_Energy.h"

#include "engine/assets/Texts.h"
#include "game/board/player/PlayerData.h"
#include "game/board/tips/ShowItemInfo.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/names/Terms.h"
#include "game/shell/panels/UISystem.h"
#include "game/shell/services/AdManager.h"
#include "game/shell/wallet/Currencies.h"
#include "game/widgets/cells/ShowTag.h"
#include "sdk/foundation/core/TimerSystem.h"

namespace tansy {

COMPONENT(UI_Shop_Energy)
DERIVED_MEMBERS_OF(UI_Shop_Energy, UIPanelBase, lbl_Title, btn_buyEnergy, btn_buyEnergyChest, btn_ADEnergy,
                   btn_NoAd, t_EnergyCost, t_EnergyTutorCost, t_EnergyChestCost, info_EnergyChest, t_ADEnergy,
                   t_NoAd)

using Osprey::Timer::TimerSystem;

namespace {

constexpr int32_t EnergyForGems = 100;
constexpr int32_t EnergyForVideo = 25;

void Give(const MergeRewardItem& reward, const char* reason, const Ref<Button>& from) {
  GameManager::Instance()->Give({.rewards = {reward},
                                 .reason = reason,
                                 .show = RewardShow::Flight,
                                 .from = from->GetNode().Position()});
}

}  // namespace

// `btn_NoAd` gets no handler. It takes the place of the video button while no video can be shown.
void UI_Shop_Energy::OnCreate() {
  btn_buyEnergy->Clicked.Add(this, &UI_Shop_Energy::BuyDailyEnergy);
  btn_buyEnergyChest->Clicked.Add(this, &UI_Shop_Energy::BuyDailyEnergyChest);
  btn_ADEnergy->Clicked.Add(this, &UI_Shop_Energy::GetEnergyByWatchAd);
}

void UI_Shop_Energy::DisplayCurrentEnergyPackage() {
  lbl_Title->SetText(Texts::Get("Obj/Eliminate/Engery/Title"));
  info_EnergyChest->RefreshPrefabName("EnergyChest");
  RefreshEnergyUI();
}

void UI_Shop_Energy::RefreshEnergyUI() {
  // Both refreshes must come before the prices are read, or yesterday's prices could be shown on a
  // new day.
  PlayerData::RefreshEnergyCurrentDay();
  PlayerData::RefreshEnergyChestCurrentDay();
  ShowEnergyPrice();
  t_EnergyChestCost->SetText(std::to_string(PlayerData::GetBuyEnergyChestPrice()));
  ShowVideo();
}

// At a price of 0, the label for free energy is active and the tag gets an empty text. At a price
// of 10, that label is hidden and the tag shows "10".
void UI_Shop_Energy::ShowEnergyPrice() {
  const int32_t price = PlayerData::GetBuyEnergyPrice();
  t_EnergyTutorCost->SetText(Texts::Get(Terms::Free));
  t_EnergyTutorCost->Object().SetActive(price == 0);
  ShowTag(t_EnergyCost, price > 0 ? std::to_string(price) : "");
}

void UI_Shop_Energy::ShowVideo() {
  const bool hasVideo = AdManager::CanShowAD_Normal();
  btn_ADEnergy->Object().SetActive(hasVideo);
  btn_NoAd->Object().SetActive(!hasVideo);
  for (const Ref<Text>& label : {t_ADEnergy, t_NoAd}) label->SetText(Texts::Get("Dialogs/Merge2/WatchAD"));
}

void UI_Shop_Energy::BuyDailyEnergy() {
  // Each of the three buttons has its own `TapRest`, so a tap on one doesn't hold up the others.
  if (!energyRest_.AcceptTap()) return;
  // Resets the price of energy if a new day has begun since the price was last shown.
  PlayerData::RefreshEnergyCurrentDay();
  const int32_t price = PlayerData::GetBuyEnergyPrice();
  if (!Currencies::CanAffordOrTip(CurrencyID::Gems, price)) return;
  const Ref<GameManager> game = GameManager::Instance();
  // The free purchase spends nothing and leaves `BuyEnergyCount` as it is, so it isn't counted
  // among the paid ones.
  if (PlayerData::FirstBuyEnergy()) {
    PlayerData::FirstBuyEnergy() = false;
    game->SavePlayerData_FirstBuyEnergy();
    // A price appears under the player's finger.
    UISystem::Instance().IgnoreTapsBriefly(/*pause=*/0.8);
  } else {
    // Spending can still fail after the check above. Then nothing is saved or given.
    if (!Currencies::Spend(CurrencyID::Gems, price, "buyEnergy")) return;
    game->SavePlayerData_BuyEnergy(PlayerData::BuyEnergyCount() + 1, TimerSystem::ServerUtcNow());
  }
  ShowEnergyPrice();
  Give({"Energy", EnergyForGems, ""}, "BuyEnergyUseGems", btn_buyEnergy);
}

void UI_Shop_Energy::BuyDailyEnergyChest() {
  if (!chestRest_.AcceptTap()) return;
  PlayerData::RefreshEnergyChestCurrentDay();
  const int32_t price = PlayerData::GetBuyEnergyChestPrice();
  // `Spend` is reached only if the player can afford the chest. If either call returns false, the
  // count and the price stay unchanged.
  if (!Currencies::CanAffordOrTip(CurrencyID::Gems, price) ||
      !Currencies::Spend(CurrencyID::Gems, price, "buyEnergyChest"))
    return;
  GameManager::Instance()->SavePlayerData_BuyEnergyChest(PlayerData::BuyEnergyChestCount() + 1,
                                                         TimerSystem::ServerUtcNow());
  t_EnergyChestCost->SetText(std::to_string(PlayerData::GetBuyEnergyChestPrice()));
  Give({"EnergyChest", 1, ""}, "BuyEnergyChestUseGems", btn_buyEnergyChest);
}

void UI_Shop_Energy::GetEnergyByWatchAd() {
  if (!videoRest_.AcceptTap()) return;
  // The player gets the energy even if the shop was closed during the video.
  AdManager::PlayAd(
      btn_ADEnergy->GetNode().Position(), AdManager::ADTag::Energy, [card = Ref<UI_Shop_Energy>(this)] {
        GameManager::Instance()->Give(
            {.rewards = {{"Energy", EnergyForVideo}}, .reason = "EnergyAD", .show = RewardShow::Popup});
        // The section may be gone by now. If it still exists, check again whether another video
        // can be shown.
        if (card) card->ShowVideo();
      });
}

}  // namespace tansy
