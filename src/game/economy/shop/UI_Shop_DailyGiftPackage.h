#pragma once

#include "game/economy/shop/ShopOffer.h"

namespace tansy {

/// The card that offers the next daily package.
class UI_Shop_DailyGiftPackage : public ShopOffer {
 public:
  void RefreshDailyPackage(const PayPack& pack, PayAction buy) {
    Show("Obj/GiftBag/DailyEnergy/Title", pack, std::move(buy));
  }

  HAS_MEMBERS(UI_Shop_DailyGiftPackage)
};

}  // namespace tansy
