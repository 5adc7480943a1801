#include "game/economy/messages/UIPanel_InAppMessage.h"

#include "base/Format.h"
#include "engine/assets/Texts.h"
#include "game/economy/messages/InAppMessageSystem.h"
#include "game/economy/packs/PackGrant.h"
#include "game/economy/packs/UI_RewardItem.h"
#include "game/profile/cloud/CloudSystem.h"
#include "game/shell/assets/AssetSystem.h"
#include "game/shell/names/Consts.h"
#include "game/shell/panels/UISystem.h"
#include "game/shell/services/AdManager.h"
#include "game/shell/wallet/Currencies.h"
#include "sdk/foundation/assets/RemoteTextureSystem.h"

namespace tansy {

using Osprey::Common::RemoteTextureSystem;
using Osprey::InAppMessage::InAppMessagePackData;
using Type = Osprey::InAppMessage::InAppMessagePackType;

COMPONENT(UIPanel_InAppMessage)
DERIVED_MEMBERS_OF(UIPanel_InAppMessage, UIPanelBase, t_Title, t_Body, t_Collect, img_Picture, trans_Rewards,
                   btn_Close, btn_Collect)

namespace {

/// Returns whether the message has rewards that this version of the game knows. If it has none, the message
/// costs the player nothing.
bool Gives(const InAppMessagePackData& pack) { return !RewardsOf(pack.RewardsContainer).empty(); }

bool IsForVideo(const InAppMessagePackData& pack) { return pack.packType == Type::AD && Gives(pack); }

/// Returns the currency that the player has to pay for the rewards; `CurrencyID::NONE` if they don't have to
/// pay.
CurrencyID CurrencyOf(const InAppMessagePackData& pack) {
  if (pack.costNum <= 0 || !Gives(pack)) return CurrencyID::NONE;
  if (pack.packType == Type::Gems) return CurrencyID::Gems;
  return pack.packType == Type::Coins ? CurrencyID::Coins : CurrencyID::NONE;
}

Wording LabelOf(const InAppMessagePackData& pack) {
  const CurrencyID currency = CurrencyOf(pack);
  if (currency != CurrencyID::NONE)
    return (currency == CurrencyID::Gems ? "<sprite=💎> " : "<sprite=🪙> ") + Format("{0:n0}", pack.costNum);
  if (IsForVideo(pack)) return "<sprite=🎬> " + Texts::Get("Dialogs/Merge2/WatchAD");
  return Texts::Get(Gives(pack) ? "Offers/Take" : "Messages/Fine");
}

/// Returns the name of the button's style. Its colour shows whether the rewards cost coins or gems, a video,
/// or nothing.
const char* LookOf(const InAppMessagePackData& pack) {
  if (CurrencyOf(pack) != CurrencyID::NONE) return "button.buy";
  return IsForVideo(pack) ? "button.lead" : "button";
}

/// The request that opens `UIPanel_InAppMessage` again with the message `pack`. Queued if the player can't
/// pay for the rewards, so that the message returns after they have visited the shop.
struct SameMessage : UIPanelDataBase {
  explicit SameMessage(Osprey::InAppMessage::PackRef which)
      : UIPanelDataBase(Consts::UIPanel_InAppMessage, UIShowLayer::TopPopup), pack(std::move(which)) {}
  Osprey::InAppMessage::PackRef pack;
};

/// Returns whether the player can close the message without getting the rewards. True if the rewards cost
/// coins, gems or a video, and for messages of the type `Pay`, although their rewards are free in this game.
/// All other rewards are always granted.
bool CanBeLeft(const InAppMessagePackData& pack) {
  return CurrencyOf(pack) != CurrencyID::NONE || IsForVideo(pack) || pack.packType == Type::Pay;
}

}  // namespace

void UIPanel_InAppMessage::OnInitUI() {
  UIPanelBase::OnInitUI();
  // Let the back key close the panel, but not a tap outside the panel: the message opens automatically, so
  // such a tap may have been meant for the town. The template sets `isIgnoreMask`, which prevents both.
  // Resetting it here affects only the back key, since `UIPanelBase::OnInitUI` has already set up the taps.
  isIgnoreMask = false;
  HideBy(btn_Close);
  btn_Collect->Clicked.Add(this, &UIPanel_InAppMessage::Collect);
}

Routine UIPanel_InAppMessage::OnShowUI() {
  const auto again = RequestAs<SameMessage>();
  pack_ = again ? again->pack : InAppMessageSystem::Instance().CurrentPackData();
  if (pack_) {
    Fill();
    // Mark the message as shown now only if its rewards have a price. A message with free rewards is marked
    // when the rewards are granted, so that it appears again if the game ends before that.
    if (CanBeLeft(*pack_)) InAppMessageSystem::Instance().SetPackShow(pack_->id);
  }
  co_await UIPanelBase::OnShowUI();
}

Routine UIPanel_InAppMessage::OnHideUI() {
  // The panel can close before the player has tapped the button, for example if another panel replaces it.
  // Grant free rewards then, too. Don't grant them during a cloud restore: the message appears again
  // afterwards.
  if (pack_ && !CanBeLeft(*pack_) && !*CloudSystem::isStartResetData && !std::exchange(isTaken_, true))
    GrantRewards(pack_);
  if (pack_) InAppMessageSystem::Instance().SetPackHide(pack_->id);
  co_await UIPanelBase::OnHideUI();
}

void UIPanel_InAppMessage::Fill() {
  t_Title->SetText(pack_->titleStr.empty() ? Texts::Get("Messages/Title") : Wording(pack_->titleStr));
  t_Body->SetText(pack_->bodyStr);
  t_Body->GetNode().Parent()->Object().SetActive(!pack_->bodyStr.empty());
  t_Collect->SetText(LabelOf(*pack_));
  btn_Collect->Get<Image>()->SetStyle(LookOf(*pack_));
  btn_Close->Object().SetActive(CanBeLeft(*pack_));
  const std::vector<MergeRewardItem> rewards = RewardsOf(pack_->RewardsContainer);
  trans_Rewards->Object().SetActive(!rewards.empty());
  for (const MergeRewardItem& reward : rewards)
    if (const Ref<SceneObject> cell =
            AssetSystem::Instance().Instantiate(Consts::UI_RewardItem, trans_Rewards))
      cell->Get<UI_RewardItem>()->SetReward(reward);
  LoadPicture();
}

void UIPanel_InAppMessage::LoadPicture() {
  RemoteTextureSystem::LoadTextureAsync(
      pack_->imageStr, [picture = img_Picture](std::shared_ptr<Texture> texture) {
        if (picture) picture->SetSprite(RemoteTextureSystem::Texture2DToSprite(std::move(texture)));
      });
}

void UIPanel_InAppMessage::Collect() {
  if (IsHiding || isTaken_ || !rest_.AcceptTap()) return;
  if (!pack_) return UISystem::Instance().HideUI(this);
  if (IsForVideo(*pack_))
    return AdManager::PlayAd(btn_Collect->GetNode().Position(), AdManager::ADTag::Default,
                             [self = Ref<UIPanel_InAppMessage>(this), pack = pack_] {
                               GrantRewards(pack);
                               if (self) UISystem::Instance().HideUI(self);
                             });
  const CurrencyID currency = CurrencyOf(*pack_);
  // If the player can't pay, the shop opens. Show the message again after the visit to the shop.
  if (currency != CurrencyID::NONE && !Currencies::CanAffordOrTip(currency, pack_->costNum))
    return UISystem::Instance().AddToWaitShowList(std::make_shared<SameMessage>(pack_));
  if (currency != CurrencyID::NONE && !Currencies::Spend(currency, pack_->costNum, "inappmessage")) return;
  isTaken_ = true;
  GrantRewards(pack_);
  UISystem::Instance().HideUI(this);
}

void UIPanel_InAppMessage::GrantRewards(const PackRef& pack) {
  GrantPack(RewardsOf(pack->RewardsContainer), "InAppMessage");
  if (!pack->HasShow()) InAppMessageSystem::Instance().SetPackShow(pack->id);
  InAppMessageSystem::Instance().SetPackCollect(pack->id, pack->costNum, true);
}

}  // namespace tansy
