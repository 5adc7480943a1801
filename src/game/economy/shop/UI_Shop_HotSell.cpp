/*
 * Ties the shelf of hot items to its list and refresh functions in `ShopSystem`, and finds the
 * card for a pack by the number at the end of its `SaveID`.
 */
#include "game/economy/shop/UI_Shop_HotSell.h"

#include "base/Numbers.h"
#include "game/economy/shop/UI_Shop_NormalItem.h"
#include "game/shell/names/Consts.h"

namespace tansy {

COMPONENT(UI_Shop_HotSell)
DERIVED_MEMBERS_OF(UI_Shop_HotSell, ShopShelf, shopItem_randomList)

const ShopShelf::Stock& UI_Shop_HotSell::GetStock() const {
  static const Stock stock{ShopSystem::ShopTag::hotSell,           "Shop/Hotselling/Title",
                           &ShopSystem::hotSellPackDataList,       &ShopSystem::IsNeedRefresh_HotSellPack,
                           &ShopSystem::GetHotSellNextRefreshTime, &ShopSystem::RefreshHotSellPack};
  return stock;
}

ShopShelf::CardRef UI_Shop_HotSell::CardFor(const std::string& saveId) const {
  // The number counts from 0: the prefix followed by "2" means the third card. Other prefixes,
  // text that isn't a number, and places outside the list give an empty reference.
  constexpr std::string_view Kind = Consts::ShopPackSaveID_MainLineTask_Random;
  int32_t place = 0;
  if (!saveId.starts_with(Kind) || !TryParseInt32(saveId.substr(Kind.size()), place)) return {};
  const auto index = static_cast<size_t>(place);
  return place >= 0 && index < shopItem_randomList.size() ? shopItem_randomList[index] : CardRef();
}

}  // namespace tansy
