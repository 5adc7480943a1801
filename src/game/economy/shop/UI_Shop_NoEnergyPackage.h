#pragma once

#include "game/economy/shop/ShopOffer.h"

namespace tansy {

/// Once a day something for who has no energy left.
class UI_Shop_NoEnergyPackage : public ShopOffer {
 public:
  Ref<SceneObject> btn_SellOut;

  void RefreshNoEnergyPackage(const PayPack& pack, PayAction buy);
  void RefreshBtnState(bool canBuy);

  HAS_MEMBERS(UI_Shop_NoEnergyPackage)

 protected:
  void OnBought() override { RefreshBtnState(false); }
};

}  // namespace tansy
