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

/// One pack in the shop: what is in it, what it costs or how many are left, and its button. It shows
/// packs that are paid for in the game as well as those that are granted at once.
class UI_Shop_NormalItem : public UIPanelBase {
 public:
  using ShopPack = ShopSystem::ShopPack;
  using PayPack = ShopSystem::PayPack;
  using BuyAction = std::function<void(const ShopPack&, Vec3)>;
  using PayAction = std::function<void(const PayPack&, Vec3)>;

  Ref<ShowItemInfo> btn_info;
  Ref<Text> t_Name;
  /// The places of the icons, each in a cell that is hidden without one, and what stands beside them.
  std::vector<Ref<Node>> iconContainerTran;
  std::vector<Ref<Text>> txt_nums;
  /// Around the icons, which turn grey when the pack is sold out.
  Ref<CanvasGroup> pictures;
  Ref<Text> lbl_Remain, lbl_GemsCount;

  Ref<Button> btn_buy, btn_noBuy, btn_watchAD, btn_noWatchAD;
  Ref<SceneObject> icon_costGems, icon_CostCoins;
  Ref<Text> lbl_NormalCost, lbl_Paycost, lbl_ADCost, text_sellOut, text_noAD;
  /// When there will be more of what is sold out.
  Ref<Text> t_Restock;

  // Some templates do without these.
  Ref<Text> txt_des, t_HotSales, textCountDown, txt_discount;

  // A pack of cards that comes on top.
  Ref<SceneObject> cardRoot;
  Ref<Node> trans_CardParent;
  Ref<Text> t_CardCount;
  Ref<ShowItemInfo> btn_CardInfo;

  /// Runs once the pack's offer has ended.
  std::function<void()> timeOutCB;

  void SetItemInfo(const ShopPack& pack, BuyAction buy);
  void SetItemInfo(const PayPack& pack, PayAction pay);
  void InitCard(const std::string& name, int32_t count);
  /// Shows the pack as gone; `SetRestock` says until when.
  void SellOut();
  void SetRestock(const Wording& timeLeft);
  bool IsSoldOut() const { return sellOut; }

  void SetRemain();
  void ClearIcon();
  std::function<void()> GetRefreshAction();
  void RefreshText();

  void OnFrame() override;

  HAS_MEMBERS(UI_Shop_NormalItem)

 private:
  /// Which of the buttons is there.
  void ShowButton(const Ref<Button>& shown);
  /// With an empty template each reward shows its own icon.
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
