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

/// A card with one pack in the shop. It shows the rewards, the price, how many copies are left, and a button.
/// The pack either costs coins, gems or a video (`ShopPack`), or is granted immediately (`PayPack`).
class UI_Shop_NormalItem : public UIPanelBase {
 public:
  using ShopPack = ShopSystem::ShopPack;
  using PayPack = ShopSystem::PayPack;
  using BuyAction = std::function<void(const ShopPack&, Vec3)>;
  using PayAction = std::function<void(const PayPack&, Vec3)>;

  Ref<ShowItemInfo> btn_info;
  Ref<Text> t_Name;
  /// Parents of the reward icons. Each is in a cell, which is hidden if there is no reward for it.
  std::vector<Ref<Node>> iconContainerTran;
  /// Reward counts, in the order of `iconContainerTran`.
  std::vector<Ref<Text>> txt_nums;
  /// Contains the reward icons. They become grey when the pack is sold out.
  Ref<CanvasGroup> pictures;
  Ref<Text> lbl_Remain, lbl_GemsCount;

  Ref<Button> btn_buy, btn_noBuy, btn_watchAD, btn_noWatchAD;
  Ref<SceneObject> icon_costGems, icon_CostCoins;
  Ref<Text> lbl_NormalCost, lbl_Paycost, lbl_ADCost, text_sellOut, text_noAD;
  /// Shows the time until a sold-out pack is available again.
  Ref<Text> t_Restock;

  // These labels are null in some templates.
  Ref<Text> txt_des, t_HotSales, textCountDown, txt_discount;

  // The cell for a card pack that is added to the rewards.
  Ref<SceneObject> cardRoot;
  Ref<Node> trans_CardParent;
  Ref<Text> t_CardCount;
  Ref<ShowItemInfo> btn_CardInfo;

  /// Called when the pack's offer has ended. Unused by this game.
  std::function<void()> timeOutCB;

  void SetItemInfo(const ShopPack& pack, BuyAction buy);
  void SetItemInfo(const PayPack& pack, PayAction pay);
  void InitCard(const std::string& name, int32_t count);
  /// Shows the pack as sold out. `SetRestock` then shows the time until it is available again.
  void SellOut();
  void SetRestock(const Wording& timeLeft);
  bool IsSoldOut() const { return sellOut; }

  // These four functions are for cards that are used outside the shop. Unused by this game.
  void SetRemain();
  void ClearIcon();
  std::function<void()> GetRefreshAction();
  void RefreshText();

  void OnFrame() override;

  HAS_MEMBERS(UI_Shop_NormalItem)

 private:
  /// Shows this button and hides all other buttons.
  void ShowButton(const Ref<Button>& shown);
  /// Shows `iconPrefab` for each reward, or the reward's own icon if `iconPrefab` is empty.
  void ShowIcons(const std::vector<MergeRewardItem>& rewards, const std::string& iconPrefab);
  void ShowInfo(const std::string& item);
  void RefreshItemUI();
  void UndoSellOut();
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
