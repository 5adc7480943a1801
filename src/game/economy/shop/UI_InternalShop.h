#pragma once

#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/controls/Toggle.h"
#include "game/economy/shop/ShopSystem.h"
#include "game/shell/panels/UIPanelBase.h"
#include "game/shell/panels/UIPanelDataBase.h"

namespace tansy {

class UI_Shop_DailyGiftPackage;
class UI_Shop_Energy;
class UI_Shop_GemsOrCoins;
class UI_Shop_HotSell;
class UI_Shop_MainLineTaskItem;
class UI_Shop_NoEnergyPackage;

/// The shop's panel. It has three pages, which it fills from `ShopSystem`, also when a new day begins while
/// it is open. It grants the packs that have no price in the game.
class UI_InternalShop : public UIPanelBase {
 public:
  enum class PageType { Gems, Energy, Item };

  Ref<Button> btn_Close;
  Ref<Toggle> toggle_Gems, toggle_Energy, toggle_Item;
  Ref<SceneObject> itemRedPoint;
  Ref<SceneObject> page_Gems, page_Energy, page_Item;
  Ref<Node> trans_GemsContent, trans_EnergyContent, trans_ItemContent;
  Ref<ScrollView> scrollView;

  /// Called when the player doesn't have enough of a currency. Opens the shop on the page that sells it, or
  /// switches the open shop to that page.
  static void LeadTo(TopResourceType page);

  /// Fills all shelves. The current page stays open.
  void RefreshShopUI(TopResourceType type);
  /// Switches to the page that sells this resource.
  void LocalPosition(TopResourceType type);
  void ChangePage(PageType page);
  void CloseButton();

  void OnCreate() override;
  void OnInitUI() override;
  Routine OnShowUI() override;
  Routine OnHideUI() override;
  void OnFrame() override;

  HAS_MEMBERS(UI_InternalShop)

 private:
  using PayPack = ShopSystem::PayPack;

  /// Returns the section. When it is first needed, creates it at the end of its page.
  template <class Section>
  const Ref<Section>& Need(Ref<Section>& section, const Ref<Node>& page);
  void RefreshDailyPackage();
  void RefreshHotSell();
  void BuyGems(const PayPack& pack, Vec3 from);
  void BuyNoEnergyPackage(const PayPack& pack, Vec3 from);
  void BuyDailyPackage(const PayPack& pack, Vec3 from);
  /// Fills the shelves again if a new day has begun since they were filled. Returns whether that is so.
  bool TurnDay();
  void ShowNextDailyPackage();

  TopResourceType openUIType = TopResourceType::NONE;
  Ref<UI_Shop_DailyGiftPackage> dailyPackage_;
  Ref<UI_Shop_GemsOrCoins> gems_;
  Ref<UI_Shop_NoEnergyPackage> noEnergy_;
  Ref<UI_Shop_Energy> energy_;
  Ref<UI_Shop_MainLineTaskItem> mainLine_;
  Ref<UI_Shop_HotSell> hotSell_;
  /// Whether the daily package is being replaced by the next one. No other package can be taken meanwhile.
  bool isTweening_ = false;
  bool canUpdateDate = false;
  float timer = 0;
};

}  // namespace tansy
