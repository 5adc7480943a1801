#pragma once

#include <vector>

#include "game/economy/shop/UI_Shop_NormalItem.h"

namespace tansy {

/// The shelf with the packs of gems. If the player has taken a pack, it shows when they can take it again.
/// During a season of the card collection, some packs also contain cards.
class UI_Shop_GemsOrCoins : public Component {
 public:
  Ref<Text> lbl_ShopTitle, lbl_RefreshTime;
  std::vector<Ref<UI_Shop_NormalItem>> shopItemArray;

  void RefreshUIData(bool isGems, const std::vector<ShopSystem::PayPack>& packs,
                     const UI_Shop_NormalItem::PayAction& pay);

  void OnCreate() override;

  HAS_MEMBERS(UI_Shop_GemsOrCoins)

 private:
  void AddSeasonExtras(const std::vector<ShopSystem::PayPack>& packs) const;
  /// Shows each pack as available, or as sold out with the time until the player can get it again. Called
  /// once a second, and after the player has tapped the button of a pack.
  void ShowWhatIsThere();

  std::vector<ShopSystem::PayPack> packs_;
  UI_Shop_NormalItem::PayAction pay_;
};

}  // namespace tansy
