/*
 * Ties the shelf of the daily offer to its list and refresh functions in `ShopSystem`. Its three
 * cards have fixed roles, so a pack finds its card by its `SaveID` and not by its place in the
 * list.
 */
#include "game/economy/shop/UI_Shop_MainLineTaskItem.h"

#include "game/economy/shop/UI_Shop_NormalItem.h"
#include "game/shell/names/Consts.h"

namespace tansy {

COMPONENT(UI_Shop_MainLineTaskItem)
DERIVED_MEMBERS_OF(UI_Shop_MainLineTaskItem, ShopShelf, shopItem_Base1, shopItem_Base2, shopItem_Base3)

const ShopShelf::Stock& UI_Shop_MainLineTaskItem::GetStock() const {
  static const Stock stock{
      ShopSystem::ShopTag::mainLineTask,           "Shop/DailyOffer/Title",
      &ShopSystem::mainLineTaskPackDataList,       &ShopSystem::IsNeedRefresh_MainLineTaskPack,
      &ShopSystem::GetMainLineTaskNextRefreshTime, &ShopSystem::RefreshMainLineTaskItemPack};
  return stock;
}

void UI_Shop_MainLineTaskItem::RefreshUIData(const ShopSystem::Shelf& packs) {
  ShopShelf::RefreshUIData(packs);
  // Check the red point whenever the shelf is filled, so that it matches the packs now shown.
  ShopSystem::Instance().CheckShopRedPointActive();
}

std::vector<ShopShelf::CardRef> UI_Shop_MainLineTaskItem::Cards() const {
  return {shopItem_Base1, shopItem_Base2, shopItem_Base3};
}

ShopShelf::CardRef UI_Shop_MainLineTaskItem::CardFor(const std::string& saveId) const {
  // These IDs must match those that `ShopSystem` gives to the packs. An unknown ID gives an empty
  // reference.
  if (saveId == Consts::ShopPackSaveID_MainLineTask_BaseRandom) return shopItem_Base1;
  if (saveId == Consts::ShopPackSaveID_MainLineTask_Base_Ad) return shopItem_Base2;
  if (saveId == Consts::ShopPackSaveID_MainLineTask_Base_Free) return shopItem_Base3;
  return {};
}

}  // namespace tansy
