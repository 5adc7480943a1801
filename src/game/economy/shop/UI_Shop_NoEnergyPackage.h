#pragma once

#include "game/economy/shop/ShopOffer.h"

namespace tansy {

/// The card that offers a package for players without energy. It can be taken once a day.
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
