/*
 * Shows one pack on a card and passes the player's tap on to a callback, which carries out the
 * purchase. There are two kinds of packs, each with its own `SetItemInfo`: a `ShopPack` is free or
 * costs currency or a video, and a `PayPack` is granted immediately. Both store the pack and the
 * callback, fill the labels and connect the buttons. From then on, `OnFrame` updates the time left
 * once a second and calls `timeOutCB` when it has run out.
 */
#include "game/economy/shop/UI_Shop_NormalItem.h"

#include "base/Format.h"
#include "engine/assets/Texts.h"
#include "game/board/items/MergeItemDefinition.h"
#include "game/board/tips/ShowItemInfo.h"
#include "game/shell/names/Consts.h"
#include "game/shell/names/Terms.h"
#include "game/shell/services/AdManager.h"
#include "game/shell/time/MyTimer.h"
#include "game/shell/time/TimeManager.h"
#include "game/shell/tools/ExtensionTool.h"

namespace tansy {

COMPONENT(UI_Shop_NormalItem)
DERIVED_MEMBERS_OF(UI_Shop_NormalItem, UIPanelBase, btn_info, t_Name, iconContainerTran, txt_nums, pictures,
                   lbl_Remain, lbl_GemsCount, btn_buy, btn_noBuy, btn_watchAD, btn_noWatchAD, icon_costGems,
                   icon_CostCoins, lbl_NormalCost, lbl_Paycost, lbl_ADCost, text_sellOut, text_noAD,
                   t_Restock, txt_des, t_HotSales, textCountDown, txt_discount, cardRoot, trans_CardParent,
                   t_CardCount, btn_CardInfo)

namespace {

constexpr const char* WithItemTerm = "Obj/Shop/Title/Part2Text2";
constexpr const char* OnceTerm = "Obj/Shop/Title/Part2Text3";
constexpr const char* TimesLeftTerm = "Obj/Chain/SpinWheel_Describe3";

void SetOutline(const Ref<Text>& label, MergeUILabelType type) {
  constexpr float Width = 4;
  label->SetOutline(ExtensionTool::GetUIBtnLabelEffectColor(type), Width);
}
void Show(const Ref<Text>& label, bool on) { label->Object().SetActive(on); }

// Joins the names as "A + B". Rewards that the tables don't have are left out, and leave no stray
// "+" because the separator depends on the names found so far.
Wording NamesOf(const std::vector<MergeRewardItem>& rewards) {
  Wording names;
  for (const MergeRewardItem& reward : rewards)
    if (const auto item = MergeItemDefinition::Find(reward.name))
      names += (names.empty() ? "" : " + ") + Texts::Get(item->locKey_Name);
  return names;
}

}  // namespace

Vec3 UI_Shop_NormalItem::FirstIconPosition() const {
  return iconContainerTran.empty() ? GetNode().Position() : iconContainerTran.front()->Position();
}

// At most one of the four buttons is visible, so callers needn't hide the previous one.
void UI_Shop_NormalItem::ShowButton(const Ref<Button>& shown) {
  for (const Ref<Button>& button : {btn_buy, btn_noBuy, btn_watchAD, btn_noWatchAD})
    button->Object().SetActive(button == shown);
}

void UI_Shop_NormalItem::ShowIcons(const std::vector<MergeRewardItem>& rewards,
                                   const std::string& iconPrefab) {
  // There is one slot per container. Rewards beyond the last container aren't shown, and
  // containers without a reward are hidden with their parent. If `iconPrefab` is set, it replaces
  // the icon of each reward shown.
  icons_.resize(iconContainerTran.size());
  for (size_t i = 0; i < icons_.size(); ++i) {
    const bool isUsed = i < rewards.size();
    const std::string name = !isUsed              ? ""
                             : iconPrefab.empty() ? rewards[i].ShowRewardPrefabName()
                                                  : iconPrefab;
    iconContainerTran[i]->Parent()->Object().SetActive(isUsed);
    if (!isUsed)
      icons_[i].Clear();
    else if (!icons_[i].Shows(name))
      icons_[i].Show(name, iconContainerTran[i]);
    // A card may have fewer labels for counts than containers for icons.
    if (i < txt_nums.size()) txt_nums[i]->SetText(isUsed ? IconSlot::CountText(rewards[i].num) : "");
  }
}

void UI_Shop_NormalItem::ShowInfo(const std::string& item) {
  if (!btn_info) return;
  btn_info->Object().SetActive(true);
  btn_info->RefreshPrefabName(item);
}

// --- Packs that are paid for with the game's currencies -------------------------------------

void UI_Shop_NormalItem::SetItemInfo(const ShopPack& pack, BuyAction buy) {
  // A pack without a named first reward leaves the card as it was.
  if (!pack || pack->rewardItem.empty() || pack->rewardItem.front().name.empty()) return;
  ShowIcons(pack->rewardItem, "");
  ShowInfo(pack->rewardItem.back().name);
  if (t_Name) t_Name->SetText(NamesOf(pack->rewardItem));
  SetTimeOffset(pack->refreshTime);
  shopPackData = pack;
  buyCB = std::move(buy);
  // A `countLimit` of 0 means that no number of remaining purchases is shown.
  Show(lbl_Remain, pack->countLimit > 0);
  lbl_Remain->SetText(Format(Texts::Get("Obj/Shop/Title/Part3Text"), pack->LeftToday()));
  Show(lbl_GemsCount, false);
  currencyID = pack->currencyID;
  if (pack->IsSoldOut()) return SellOut();
  // Cards are filled again and again, and `RefreshItemUI` adds a handler each time. Without
  // clearing, the handlers would pile up.
  btn_watchAD->Clicked.Clear();
  btn_buy->Clicked.Clear();
  RefreshItemUI();
}

void UI_Shop_NormalItem::UndoSellOut() {
  sellOut = false;
  if (!pictures) return;
  pictures->SetSaturation(1);
  pictures->SetAlpha(1);
}

void UI_Shop_NormalItem::RefreshItemUI() {
  UndoSellOut();
  if (currencyID == CurrencyID::AD) {
    // A video also needs the server's time. Until that is known, the card shows the button for a
    // missing video.
    const bool hasVideo = AdManager::CanShowAD_Normal() && TimeManager::IsGetServerUtcSuccess();
    ShowButton(hasVideo ? btn_watchAD : btn_noWatchAD);
    btn_watchAD->SetEnabled(hasVideo);
    text_noAD->SetText(Texts::Get(Terms::NoVideo));
    lbl_ADCost->SetText(Texts::Get(Terms::Free));
    if (hasVideo) btn_watchAD->Clicked.Add(this, &UI_Shop_NormalItem::WatchAd);
    return;
  }

  ShowButton(btn_buy);
  const bool isFree = currencyID == CurrencyID::Free;
  icon_costGems->SetActive(currencyID == CurrencyID::Gems);
  icon_CostCoins->SetActive(currencyID == CurrencyID::Coins);
  Show(lbl_Paycost, isFree);
  Show(lbl_NormalCost, !isFree);
  lbl_NormalCost->SetText(Format("{0:n0}", shopPackData->cost));
  if (isFree) {
    lbl_Paycost->SetText(Texts::Get(Terms::Free));
    SetOutline(lbl_Paycost, MergeUILabelType::Green3);
  }
  // The handler reads the fields when the button is tapped, so it uses the pack that the card
  // holds at that moment.
  btn_buy->Clicked.Add(this, [this] {
    // Copy the callback and the pack, because the purchase may refresh the shop, which changes both fields.
    const auto [buy, pack] = std::pair(buyCB, shopPackData);
    if (buy && rest_.AcceptTap()) buy(pack, FirstIconPosition());
  });
}

void UI_Shop_NormalItem::WatchAd() {
  if (!rest_.AcceptTap()) return;
  // The pack may be sold out although this card still offers it. This happens if the player reopens the shop
  // while a video for the pack is playing: the card is filled before the video ends and the pack is granted.
  if (shopPackData->IsSoldOut()) return SetItemInfo(shopPackData, buyCB);
  // The player gets the pack even if the shop was closed during the video.
  AdManager::PlayAd(
      btn_watchAD->GetNode().Position(), AdManager::ADTag::ShopDaily,
      [buy = buyCB, pack = shopPackData, from = FirstIconPosition()] {
        if (buy) buy(pack, from);
      },
      Consts::SaveAD_Daily);
}

void UI_Shop_NormalItem::SellOut() {
  // `RefreshText` reads this flag later. `UndoSellOut` takes back only the flag and the look of
  // the picture; the labels are set again when the card is filled.
  sellOut = true;
  if (pictures) {
    pictures->SetSaturation(0);
    pictures->SetAlpha(0.55f);
  }
  icon_costGems->SetActive(false);
  icon_CostCoins->SetActive(false);
  Show(lbl_NormalCost, false);
  ShowButton(btn_noBuy);
  text_sellOut->SetText(Texts::Get(Terms::SoldOut));
  Show(lbl_Paycost, true);
  SetOutline(lbl_Paycost, MergeUILabelType::Grey3);
}

void UI_Shop_NormalItem::SetRestock(const Wording& timeLeft) {
  if (t_Restock) t_Restock->SetText(timeLeft);
}

// --- Packs that are granted immediately -----------------------------------------------------

void UI_Shop_NormalItem::SetItemInfo(const PayPack& pack, PayAction pay) {
  if (!pack || pack->RewardItems.empty()) {
    buyCB = nullptr;
    return;
  }
  const MergeRewardItem& first = pack->RewardItems.front();
  // Both kinds of packs use this button, so the handler of an earlier pack of either kind has to
  // go first.
  btn_buy->Clicked.Clear();
  UndoSellOut();
  ShowIcons(pack->RewardItems, pack->iconPrefab);
  packDef = pack;
  payCB = std::move(pay);
  // A pack without a name in the texts gets an empty label.
  if (t_Name) t_Name->SetText(Texts::Find("Shop/Pack/" + pack->SaveID).value_or(""));
  if (const auto item = MergeItemDefinition::Find(first.name); txt_des && item) {
    // The item's name as a gift takes precedence over its ordinary name.
    const Wording name = Texts::Get(item->KeyGiftName.empty() ? item->locKey_Name : item->KeyGiftName);
    txt_des->SetText(pack->SaveID == "normalShop" ? Texts::Get("Obj/GiftBag/PushCandG/Title")
                                                  : Format(Texts::Get(WithItemTerm), name));
  }
  if (txt_discount) {
    // The label sits inside a badge, which is hidden as a whole if the pack has no discount.
    txt_discount->GetNode().Parent()->Object().SetActive(!pack->discountKey.empty());
    txt_discount->SetText(Texts::Get(pack->discountKey) + "\n" + Texts::Get(Terms::PercentOff));
  }
  if (t_HotSales) t_HotSales->SetText(Texts::Get("Obj/Shop/Title/Part2Text"));
  SetTimeOffset(pack->refreshTime);
  Show(lbl_GemsCount, true);
  // Shows the count of the first reward only; the counts of the others appear beside their icons.
  lbl_GemsCount->SetText(first.ShowRewardCountTxt());
  Show(lbl_Remain, false);
  icon_costGems->SetActive(false);
  icon_CostCoins->SetActive(false);
  Show(lbl_NormalCost, false);
  ShowButton(btn_buy);
  Show(lbl_Paycost, true);
  SetOutline(lbl_Paycost, MergeUILabelType::Green1);
  btn_buy->Clicked.Add(this, [this] {
    const auto [pay, pack] = std::pair(payCB, packDef);
    if (pay && rest_.AcceptTap()) pay(pack, FirstIconPosition());
  });
}

// A count of 3 is shown as "+3". `SetItemInfo` doesn't touch this part of the card, so it may be
// called before or after this.
void UI_Shop_NormalItem::InitCard(const std::string& name, int32_t count) {
  cardRoot->SetActive(true);
  card_.Show(name, trans_CardParent);
  t_CardCount->SetText(Format("+{0}", count));
  if (btn_CardInfo) btn_CardInfo->RefreshPrefabName(name);
}

// --- Remaining time --------------------------------------------------------------------------

void UI_Shop_NormalItem::SetTimeOffset(int64_t unixSeconds) {
  timeOffset = DateTime::FromUnixSeconds(unixSeconds);
  // Start a full second and show the time at once, so that the label doesn't keep the previous
  // pack's time until the next update. A time of 0 lies in 1970 and counts as run out.
  timer = 0;
  ShowTimeLeft();
}

void UI_Shop_NormalItem::ShowTimeLeft() {
  if (!textCountDown) return;
  const TimeSpan left = timeOffset - TimeManager::ServerUtcNow();
  // With 3 seconds left the label is updated; at exactly 0 the callback is called instead. It is
  // called again every second until a later time is set, so it must tolerate repeated calls. A
  // card without a countdown label never calls it.
  if (left > TimeSpan())
    textCountDown->SetText(MyTimer::ReturnTextUntilSecond_MaxShowTwo(left));
  else if (timeOutCB)
    timeOutCB();
}

void UI_Shop_NormalItem::OnFrame() {
  timer += Clock::Dt();
  if (timer < 1) return;
  // Keeps the remainder, so that the seconds don't drift.
  timer -= 1;
  ShowTimeLeft();
}

// --- Cards outside the shop's shelves ----------------------------------------------------------

void UI_Shop_NormalItem::SetRemain() { lbl_Remain->SetText(Texts::Get(OnceTerm)); }

void UI_Shop_NormalItem::ClearIcon() {
  // Without `shopPackData`, `RefreshText` leaves the remaining counts alone.
  shopPackData = nullptr;
  packDef = nullptr;
  for (IconSlot& icon : icons_) icon.Clear();
}

std::function<void()> UI_Shop_NormalItem::GetRefreshAction() {
  // The function may be called after the card is gone, so it holds a reference and checks it.
  return [self = Ref<UI_Shop_NormalItem>(this)] {
    if (self) self->RefreshText();
  };
}

void UI_Shop_NormalItem::RefreshText() {
  // Check this first, because a free pack that is sold out still has `CurrencyID::Free`.
  if (sellOut)
    lbl_Paycost->SetText(Texts::Get(Terms::SoldOut));
  else if (currencyID == CurrencyID::Free)
    lbl_Paycost->SetText(Texts::Get(Terms::Free));
  if (!shopPackData) return;
  lbl_Remain->SetText(Format(Texts::Get("Obj/Shop/Title/Part3Text"), shopPackData->LeftToday()));
  // Replaces the word for "free", which `RefreshItemUI` wrote here, with the number of videos left
  // today.
  lbl_ADCost->SetText(Format(Texts::Get(TimesLeftTerm), shopPackData->LeftToday()));
}

}  // namespace tansy
