#pragma once

#include <functional>
#include <vector>

#include "engine/ui/Text.h"
#include "game/economy/shop/ShopSystem.h"
#include "game/shell/panels/UIPanelBase.h"
#include "game/shell/tools/TapRest.h"
#include "game/widgets/cells/IconSlot.h"

namespace tansy {

class ShowItemInfo;

/// A card with one pack in the shop. It shows the rewards, the price or the number of copies left, and a
/// button. It can show a pack that is paid for with the game's currencies, or a pack that is granted at once.
class UI_Shop_NormalItem : public UIPanelBase {
 public:
  using ShopPack = ShopSystem::ShopPack;
  using PayPack = ShopSystem::PayPack;
  using BuyAction = std::function<void(const ShopPack&, Vec3)>;
  using PayAction = std::function<void(const PayPack&, Vec3)>;

  Ref<ShowItemInfo> btn_info;
  Ref<Text> t_Name;
  /// Parents of the icons, and the counts beside them. Each parent is in a cell, which is hidden if there is
  /// no icon for it.
  std::vector<Ref<Node>> iconContainerTran;
  std::vector<Ref<Text>> txt_nums;
  /// Contains the icons, which turn grey when the pack is sold out.
  Ref<CanvasGroup> pictures;
  Ref<Text> lbl_Remain, lbl_GemsCount;

  Ref<Button> btn_buy, btn_noBuy, btn_watchAD, btn_noWatchAD;
  Ref<SceneObject> icon_costGems, icon_CostCoins;
  Ref<Text> lbl_NormalCost, lbl_Paycost, lbl_ADCost, text_sellOut, text_noAD;
  /// The time until a sold-out pack is restocked.
  Ref<Text> t_Restock;

  // Null in some templates.
  Ref<Text> txt_des, t_HotSales, textCountDown, txt_discount;

  // A pack of cards that is added to the rewards.
  Ref<SceneObject> cardRoot;
  Ref<Node> trans_CardParent;
  Ref<Text> t_CardCount;
  Ref<ShowItemInfo> btn_CardInfo;

  /// Called when the pack's offer has ended. Unused by this game.
  std::function<void()> timeOutCB;

  void SetItemInfo(const ShopPack& pack, BuyAction buy);
  void SetItemInfo(const PayPack& pack, PayAction pay);
  void InitCard(const std::string& name, int32_t count);
  /// Shows the pack as sold out. Pass the time until the restock to `SetRestock`.
  void SellOut();
  void SetRestock(const Wording& timeLeft);
  bool IsSoldOut() const { return sellOut; }

  // These four functions are for cards outside the shop's shelves. Unused by this game.
  void SetRemain();
  void ClearIcon();
  std::function<void()> GetRefreshAction();
  void RefreshText();

  void OnFrame() override;

  HAS_MEMBERS(UI_Shop_NormalItem)

 private:
  /// Shows this button and hides the others.
  void ShowButton(const Ref<Button>& shown);
  /// Shows `iconPrefab` for each reward, or the reward's own icon if `iconPrefab` is empty.
  void ShowIcons(const std::vector<MergeRewardItem>& rewards, const std::string& iconPrefab);
  void ShowInfo(const std::string& item);
  void RefreshItemUI();
  void ShowInStock();
  void SetTimeOffset(int64_t unixSeconds);
  void ShowTimeLeft();
  void WatchAd();
  Vec3 FirstIconPosition() const;

  ShopPack shopPackData;
  BuyAction buyCB;
  PayPack packDef;
  PayAction payCB;
  DateTime timeOffset;
  CurrencyID currencyID = CurrencyID::NONE;
  bool sellOut = false;
  float timer = 0;
  std::vector<IconSlot> icons_;
  IconSlot card_;
  TapRest rest_;
};

}  // namespace tansy
