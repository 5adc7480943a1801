/*
 * Shows one item of the event shop and sells it for event coins. `InitShopItem` stores the item,
 * and `Refresh` decides from the saved decorations, the stage and the coin balance what the cell
 * offers. After a purchase the cell does not update itself: it asks the panel to refresh, which
 * runs `InitShopItem` for the shop again.
 */
#include "game/events/dress_up/UI_DressUpActiveShopItem.h"

#include "engine/assets/Texts.h"
#include "game/board/items/MergeItemDefinition.h"
#include "game/board/tips/ShowItemInfo.h"
#include "game/events/dress_up/DressUpActiveManager.h"
#include "game/events/dress_up/PreviewDressUp.h"
#include "game/events/dress_up/UIPanel_DressUpActiveMain.h"
#include "game/map/decorations/DressupSystem.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/names/Terms.h"
#include "game/shell/popups/TextTipSystem.h"
#include "game/shell/services/AnalyticsUtil.h"

namespace tansy {

COMPONENT(UI_DressUpActiveShopItem)
MEMBERS_OF(UI_DressUpActiveShopItem, t_GoodsTitle, showItemTrans, info, preview, img_Coin, CanBuy, Locked,
           SaleOut, btn_Buy, btn_DontBuy, t_SaleValue, t_SaleValue2, t_Saled)

void UI_DressUpActiveShopItem::OnBegin() {
  btn_Buy->Clicked.Add(this, &UI_DressUpActiveShopItem::BuyByActiveCoin);
}

bool UI_DressUpActiveShopItem::InitShopItem(const std::string& id, int32_t value,
                                            const Asset<Sprite>& coinImg,
                                            Ref<UIPanel_DressUpActiveMain> panel) {
  const auto definition = MergeItemDefinition::Find(id);
  if (!definition) return false;
  // `saleID` still names the previous item here, so the icon is rebuilt only for a different one.
  // The comparison must stay ahead of the assignment below.
  if (id != saleID) icon_.Show(id, showItemTrans);
  saleID = id;
  saleValue = value;
  titleID = definition->ItemName();
  type = definition->CategoryType;
  uIPanel_DressUpActiveMain = panel;
  img_Coin->SetSprite(coinImg);
  Refresh();
  return true;
}

void UI_DressUpActiveShopItem::Refresh() {
  const bool isOwned = DressupSystem::Instance().ChickDressInSave(saleID);
  const bool isDecoration = type == MergeItemCategoryType::dressUp;
  t_SaleValue->SetText(std::to_string(saleValue));
  t_SaleValue2->SetText(std::to_string(saleValue));
  t_GoodsTitle->SetText(Texts::Get(titleID));
  t_Saled->SetText(Texts::Get(Terms::SoldOut));
  info->Object().SetActive(!isDecoration);
  if (!isDecoration) info->RefreshPrefabName(saleID);
  preview->itemName = saleID;
  // An item that is not owned can be previewed; an owned one only while `GetMapPiontUnlock`
  // returns true.
  preview->Object().SetActive(GetMapPiontUnlock() || !isOwned);

  // Ownership outranks the lock, so exactly one of these three is active. An owned item of another
  // stage appears as sold, not as locked.
  SaleOut->SetActive(isOwned);
  CanBuy->SetActive(!isOwned && unlock);
  Locked->SetActive(!isOwned && !unlock);
  // A balance equal to the price is enough: 50 coins buy an item that costs 50, while 49 bring up
  // `btn_DontBuy`.
  const bool isAffordable = DressUpActiveManager::Instance().AllCoin >= saleValue;
  btn_Buy->Object().SetActive(isAffordable);
  btn_DontBuy->Object().SetActive(!isAffordable);
}

bool UI_DressUpActiveShopItem::GetMapPiontUnlock() const {
  std::string indicator;
  int32_t look = 0;
  const DressupSystem& decorations = DressupSystem::Instance();
  // The first call fills in `indicator` for the second, so the order matters. If the lookup fails,
  // the result is false.
  return decorations.GetDressInfoByMergeItemName(saleID, indicator, look) &&
         !decorations.IsAllDressObjActive(indicator);
}

void UI_DressUpActiveShopItem::BuyByActiveCoin() {
  // If the player taps twice quickly, the decoration must not be bought again.
  if (DressupSystem::Instance().ChickDressInSave(saleID)) return;
  // Payment comes before the item is given. If it is refused, the player sees a tip and the
  // purchase ends here.
  if (!DressUpActiveManager::Instance().CostCoin(saleValue))
    return TextTipSystem::Instance().ShowTip(btn_Buy->GetNode().Position() + Vec3(0, 0.1f, 0), "钱不够",
                                             TextTipColorType::Yellow);
  AnalyticsUtil::TrackEvent("dressUp_claim", saleID, "1", 1);
  GameManager::Instance()->Give({.rewards = {{saleID, 1}},
                                 .reason = " ",
                                 .show = RewardShow::Flight,
                                 .from = showItemTrans->Position()});
  if (!uIPanel_DressUpActiveMain) return;
  // Refresh first, because this recounts `buyCount`, by which the reward is chosen. In the other
  // order, a purchase that raises the count from 2 to 3 would look up the reward for 2.
  uIPanel_DressUpActiveMain->RefreshPage();
  uIPanel_DressUpActiveMain->ChickRateReward();
}

}  // namespace tansy
