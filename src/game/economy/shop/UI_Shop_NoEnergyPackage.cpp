/*
 * Shows the package for players without energy. Either the button to take it or the sold-out sign
 * is visible, as `CanBuyNoEnergyPackage` decides; `OnBought` switches to the sign.
 */
#include "game/economy/shop/UI_Shop_NoEnergyPackage.h"

namespace tansy {

COMPONENT(UI_Shop_NoEnergyPackage)
DERIVED_MEMBERS_OF(UI_Shop_NoEnergyPackage, ShopOffer, btn_SellOut)

void UI_Shop_NoEnergyPackage::RefreshNoEnergyPackage(const PayPack& pack, PayAction buy) {
  Show("UI/EnergyShortage/Title", pack, std::move(buy));
  RefreshBtnState(ShopSystem::Instance().CanBuyNoEnergyPackage());
}

void UI_Shop_NoEnergyPackage::RefreshBtnState(bool canBuy) {
  btn_Buy->Object().SetActive(canBuy);
  btn_SellOut->SetActive(!canBuy);
}

}  // namespace tansy
