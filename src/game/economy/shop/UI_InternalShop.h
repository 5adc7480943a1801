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

/// The shop: three pages of shelves and offers, which it fills from the catalogue, also when a new
/// day begins while it is open. What costs nothing in the game is granted here.
class UI_InternalShop : public UIPanelBase {
 public:
  enum class PageType { Gems, Energy, Item };

  Ref<Button> btn_Close;
  Ref<Toggle> toggle_Gems, toggle_Energy, toggle_Item;
  Ref<SceneObject> itemRedPoint;
  Ref<SceneObject> page_Gems, page_Energy, page_Item;
  Ref<Node> trans_GemsContent, trans_EnergyContent, trans_ItemContent;
  Ref<ScrollView> scrollView;

  /// For who lacks something: opens the shop on the page that has it, or turns to it there.
  static void LeadTo(TopResourceType page);

  /// Fills every shelf and stays on the page.
  void RefreshShopUI(TopResourceType type);
  /// The page for what the player lacks.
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

  /// Made when it is first needed, at the end of its page.
  template <class Section>
  const Ref<Section>& Need(Ref<Section>& section, const Ref<Node>& page);
  void RefreshDailyPackage();
  void RefreshHotSell();
  void BuyGems(const PayPack& pack, Vec3 from);
  void BuyNoEnergyPackage(const PayPack& pack, Vec3 from);
  void BuyDailyPackage(const PayPack& pack, Vec3 from);
  /// Fills the shelves anew if a new day has begun since they were filled; returns whether it has.
  bool TurnDay();
  void ShowNextDailyPackage();

  TopResourceType openUIType = TopResourceType::NONE;
  Ref<UI_Shop_DailyGiftPackage> dailyPackage_;
  Ref<UI_Shop_GemsOrCoins> gems_;
  Ref<UI_Shop_NoEnergyPackage> noEnergy_;
  Ref<UI_Shop_Energy> energy_;
  Ref<UI_Shop_MainLineTaskItem> mainLine_;
  Ref<UI_Shop_HotSell> hotSell_;
  /// The daily package shrinks or grows: another one takes its place.
  bool isTweening_ = false;
  bool canUpdateDate = false;
  float timer = 0;
};

}  // namespace tansy
