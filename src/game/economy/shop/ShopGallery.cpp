#include "game/economy/shop/ShopGallery.h"

#include "game/economy/shop/UI_InternalShop.h"
#include "game/shell/services/AdManager.h"
#include "sdk/foundation/core/TimerSystem.h"

namespace tansy {

COMPONENT(ShopGallery)

void ShopGallery::OnBegin() {
  ShopSystem& shop = ShopSystem::Instance();
  // These lists have too few packs if the scene was opened without the game's tables.
  if (shop.gemsPayPackDefList.size() < 2 || shop.hotSellPackDataList.size() < 2) return;
  shop.gemsPayPackDefList[1]->discountKey = "Shop/Discount20";
  shop.dailyPackageDataList.clear();
  shop.hotSellPackDataList[0]->todayBuyCount = shop.hotSellPackDataList[0]->countLimit;
  shop.hotSellPackDataList[1]->currencyID = CurrencyID::Coins;
  shop.hotSellPackDataList[1]->cost = 1250;
  while (AdManager::CanShowAD_Normal()) AdManager::MinusAdTimes();
  UI_InternalShop::LeadTo(TopResourceType::Gem);
}

}  // namespace tansy
