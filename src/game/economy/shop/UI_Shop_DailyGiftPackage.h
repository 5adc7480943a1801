#pragma once

#include "game/economy/shop/ShopOffer.h"

namespace tansy {

/// The next package of the day.
class UI_Shop_DailyGiftPackage : public ShopOffer {
 public:
  void RefreshDailyPackage(const PayPack& pack, PayAction buy) {
    Show("Obj/GiftBag/DailyEnergy/Title", pack, std::move(buy));
  }

  HAS_MEMBERS(UI_Shop_DailyGiftPackage)
};

}  // namespace tansy
