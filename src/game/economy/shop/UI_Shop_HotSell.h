#pragma once

#include "game/economy/shop/ShopShelf.h"

namespace tansy {

/// The shelf with hot items: items that customers order at the player's level. They cost gems.
class UI_Shop_HotSell : public ShopShelf {
 public:
  std::vector<Ref<UI_Shop_NormalItem>> shopItem_randomList;

  HAS_MEMBERS(UI_Shop_HotSell)

 protected:
  const Stock& GetStock() const override;
  std::vector<CardRef> Cards() const override { return shopItem_randomList; }
  CardRef CardFor(const std::string& saveId) const override;
};

}  // namespace tansy
