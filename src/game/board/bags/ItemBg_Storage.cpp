/*
 * Shows one cell of the storage bag either as a slot that the player has or as an offer to buy the
 * next one. `RefreshGridBg` and `RefreshBuyGrid` switch between the two looks. A tap on the button
 * pays the price and then asks the panel to add the slot, so `SetParent` must have been called
 * before.
 */
#include "game/board/bags/ItemBg_Storage.h"

#include "engine/assets/Texts.h"
#include "engine/ui/Text.h"
#include "engine/ui/controls/Button.h"
#include "game/board/bags/StorageDefinition.h"
#include "game/board/bags/StoreManager.h"
#include "game/board/bags/UIPanel_Store.h"
#include "game/shell/services/AnalyticsUtil.h"
#include "game/shell/wallet/Currencies.h"

namespace tansy {

COMPONENT(ItemBg_Storage)
MEMBERS_OF(ItemBg_Storage, m_LblAddNewGrid, m_UnLockCost, m_UnLockBtn, m_IsVip, unlockGridBg)

namespace {

constexpr const char* UnlockTerm = "Obj/Eliminate/InfoBar/Button1";

/// Returns the price in gems of the next slot of the storage bag; 0 if there are no more slots to buy.
int PriceOfNextSlot() {
  // Prices are stored under the number of the slot: a player with 8 common slots gets the price of
  // slot 9.
  const int32_t* const price =
      StorageDefinition::TotalDefinitionsDict.Find(StoreManager::Instance().commonGridCount + 1);
  return price ? *price : 0;
}

}  // namespace

void ItemBg_Storage::OnBegin() {
  m_LblAddNewGrid->SetText(Texts::Get(UnlockTerm));
  m_UnLockBtn->Clicked.Add(this, &ItemBg_Storage::UnlockBtnClick);
}

void ItemBg_Storage::ShowOffer(bool isShown) const {
  m_UnLockBtn->Object().SetActive(isShown);
  m_LblAddNewGrid->Object().SetActive(isShown);
  unlockGridBg->SetActive(isShown);
}

void ItemBg_Storage::RefreshGridBg(bool isVip) {
  ShowOffer(false);
  m_IsVip->SetActive(isVip);
}

void ItemBg_Storage::RefreshBuyGrid() {
  m_UnLockCost->SetText(std::to_string(PriceOfNextSlot()));
  ShowOffer(true);
}

void ItemBg_Storage::UnlockBtnClick() {
  if (StoreManager::Instance().commonGridCount >= *StorageDefinition::MaxGridNum) return;
  const int price = PriceOfNextSlot();
  // The order matters: `Spend` is reached only with a real price that the player can afford, and
  // the slot is unlocked only after the payment has succeeded.
  if (price == 0 || !Currencies::CanAffordOrTip(CurrencyID::Gems, price) ||
      !Currencies::Spend(CurrencyID::Gems, price, "unlockStoreByCoins"))
    return;
  AnalyticsUtil::TrackEvent("warehouse_unlock", {{"label", ""}, {"value", std::to_string(price)}});
  m_StoreParent->UnlockNewGrid();
}

}  // namespace tansy
