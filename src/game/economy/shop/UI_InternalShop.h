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

/// The panel of the shop. It has three pages, filled with the data of `ShopSystem`, and is refreshed if a new
/// day begins while it is open. Packs that don't cost coins, gems or a video are granted by the panel itself.
class UI_InternalShop : public UIPanelBase {
 public:
  enum class PageType { Gems, Energy, Item };

  Ref<Button> btn_Close;
  Ref<Toggle> toggle_Gems, toggle_Energy, toggle_Item;
  Ref<SceneObject> itemRedPoint;
  Ref<SceneObject> page_Gems, page_Energy, page_Item;
  Ref<Node> trans_GemsContent, trans_EnergyContent, trans_ItemContent;
  Ref<ScrollView> scrollView;

  /// Opens the shop on the page that sells a resource. If the shop is already open, switches to this page.
  /// Called when the player doesn't have enough of the resource, or taps its cell in the top bar.
  static void LeadTo(TopResourceType page);

  /// Fills all shelves, but doesn't switch to another page. `type` is stored for `OnShowUI`, which then opens
  /// the page that sells this resource.
  void RefreshShopUI(TopResourceType type);
  /// Switches to the page that sells the resource, and selects its tab.
  void LocalPosition(TopResourceType type);
  /// Shows the page, but doesn't select its tab. Called when the player taps a tab.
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

  /// Returns a section of the shop. If it doesn't exist yet, creates it at the end of its page.
  template <class Section>
  const Ref<Section>& GetOrAddSection(Ref<Section>& section, const Ref<Node>& page);
  void RefreshDailyPackage();
  void RefreshHotSell();
  void BuyNoEnergyPackage(const PayPack& pack, Vec3 from);
  void BuyDailyPackage(const PayPack& pack, Vec3 from);
  void ShowNextDailyPackage();

  TopResourceType openUIType = TopResourceType::NONE;
  Ref<UI_Shop_DailyGiftPackage> dailyPackage_;
  Ref<UI_Shop_GemsOrCoins> gems_;
  Ref<UI_Shop_NoEnergyPackage> noEnergy_;
  Ref<UI_Shop_Energy> energy_;
  Ref<UI_Shop_MainLineTaskItem> mainLine_;
  Ref<UI_Shop_HotSell> hotSell_;
  /// Whether the daily package is being replaced by the next one. Until this is done, no daily package can be
  /// taken.
  bool isTweening_ = false;
  bool canUpdateDate = false;
  float timer = 0;
};

}  // namespace tansy
