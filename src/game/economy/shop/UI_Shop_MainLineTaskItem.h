#pragma once

#include "game/economy/shop/ShopShelf.h"

namespace tansy {

/// The shelf with the daily offer: a tool for the board, which costs gems, a chest for a video, and a free
/// chest.
class UI_Shop_MainLineTaskItem : public ShopShelf {
 public:
  Ref<UI_Shop_NormalItem> shopItem_Base1, shopItem_Base2, shopItem_Base3;

  void RefreshUIData(const ShopSystem::Shelf& packs) override;

  HAS_MEMBERS(UI_Shop_MainLineTaskItem)

 protected:
  const Stock& GetStock() const override;
  std::vector<CardRef> Cards() const override;
  CardRef CardFor(const std::string& saveId) const override;
};

}  // namespace tansy
