#pragma once

#include <vector>

#include "game/economy/shop/UI_Shop_NormalItem.h"

namespace tansy {

/// The shelf with packs of gems. During a season of the card collection packs of cards come with
/// them.
class UI_Shop_GemsOrCoins : public Component {
 public:
  Ref<Text> lbl_ShopTitle, lbl_RefreshTime;
  std::vector<Ref<UI_Shop_NormalItem>> shopItemArray;

  void RefreshUIData(bool isGems, const std::vector<ShopSystem::PayPack>& packs,
                     const UI_Shop_NormalItem::PayAction& pay);

  HAS_MEMBERS(UI_Shop_GemsOrCoins)

 private:
  void AddSeasonExtras(const std::vector<ShopSystem::PayPack>& packs) const;
};

}  // namespace tansy
