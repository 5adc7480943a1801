#pragma once

#include <vector>

#include "game/economy/shop/UI_Shop_NormalItem.h"

namespace tansy {

/// The shelf with the packs of gems. During a season of the card collection, most of them also contain packs
/// of cards.
class UI_Shop_GemsOrCoins : public Component {
 public:
  Ref<Text> lbl_ShopTitle;
  /// Shows the time until the next day. From then on, a start of the game renews the shop's daily packages.
  Ref<Text> lbl_RefreshTime;
  std::vector<Ref<UI_Shop_NormalItem>> shopItemArray;

  void RefreshUIData(bool isGems, const std::vector<ShopSystem::PayPack>& packs,
                     const UI_Shop_NormalItem::PayAction& pay);

  HAS_MEMBERS(UI_Shop_GemsOrCoins)

 private:
  void AddSeasonExtras(const std::vector<ShopSystem::PayPack>& packs) const;
};

}  // namespace tansy
