/*
 * Registers the card as a component without members beyond those of `ShopOffer`.
 */
#include "game/economy/shop/UI_Shop_DailyGiftPackage.h"

namespace tansy {

COMPONENT(UI_Shop_DailyGiftPackage)
DERIVED_MEMBERS_OF(UI_Shop_DailyGiftPackage, ShopOffer)

}  // namespace tansy
