/*
 * Presents one promoted game with its picture and reward, and uses a single button both to claim
 * the reward and to open the game's page. A map entry opens the same panel with an empty message
 * id, while an in-app message passes its own id, which is reported when the panel is shown and
 * hidden. Texts, reward and picture come from the shared `Activity_CrossPromotion`. The button is
 * recomputed when the panel opens, after a claim and when the app regains focus.
 */
#include "game/economy/promotion/UIPanel_CrossPromotion.h"

#include "engine/assets/Texts.h"
#include "game/economy/messages/InAppMessageSystem.h"
#include "game/economy/packs/PackGrant.h"
#include "game/economy/promotion/BtnOutlineFX.h"
#include "game/economy/promotion/UIPanelData_CrossPromotion.h"
#include "game/shell/names/Terms.h"
#include "game/shell/panels/MapEntry.h"
#include "game/shell/panels/UISystem.h"
#include "game/shell/time/MyTimer.h"
#include "game/shell/tools/ExtensionTool.h"
#include "sdk/foundation/assets/RemoteTextureSystem.h"
#include "sdk/online/activities/crosspromotion/Activity_CrossPromotion.h"

namespace tansy {

using Osprey::Common::RemoteTextureSystem;

COMPONENT(UIPanel_CrossPromotion)
DERIVED_MEMBERS_OF(UIPanel_CrossPromotion, UIPanelBase, btn_Close, btn_ok, txt_ok, txt_title, txt_desc, bgGO,
                   targetTran, txt_num, loadingIcon, btnOutlineFX)

namespace {

constexpr const char* DoneTerm = "Obj/Chain/EctypeDescribe11";
constexpr const char* TakenTerm = "Obj/SpurLine/Reward/Btn2";
constexpr const char* TakeItTerm = "Obj/SpurLine/Reward/Btn1";

// The activity is asked for a promotion only after its module has been initialized successfully.
bool HasPromotion() {
  const Activity_CrossPromotion& games = Activity_CrossPromotion::Instance();
  return games.InitState() == ActivityModuleState::Success && games.HasPromotion();
}

// The callback holds a reference to the image and checks it, because the image may be gone when
// the texture arrives. If the button has no child "Icon", the reference is empty and the texture
// is dropped.
void LoadIcon(Button& button) {
  const Ref<Node> icon = button.GetNode().FindChild("Icon");
  const Activity_CrossPromotion& games = Activity_CrossPromotion::Instance();
  RemoteTextureSystem::LoadTextureAsync(
      games.GetCrossPromoteIconUrl(games.ActivityData.PackageID),
      [picture = icon ? icon->Get<Image>() : Ref<Image>()](std::shared_ptr<Texture> texture) {
        if (picture) picture->SetSprite(ExtensionTool::Texture2DToSprite(std::move(texture)));
      });
}

// Before the claim the label is the time until `EndDate`; after it, a fixed text replaces the
// time.
Wording StateOfPromotion() {
  const ActivityData_CrossPromotion& game = Activity_CrossPromotion::Instance().ActivityData;
  return game.Claimed ? " " + Texts::Get(DoneTerm) : MyTimer::TextUntil(game.EndDate);
}

// The empty id makes the panel skip both `SetPackShow` and `SetPackHide`.
void OpenPromotion() {
  UISystem::Instance().ShowUI(std::make_shared<UIPanelData_CrossPromotion>("", UIShowLayer::Popup));
}

// This object is constructed during static initialization, so it receives functions instead of
// values. The activity's data is read only when they are called.
const AddMapEntry PromotionEntry({.button = "Btn_IAMCrossPromotion",
                                  .tap = &OpenPromotion,
                                  .isShown = &HasPromotion,
                                  .label = &StateOfPromotion,
                                  .prepare = &LoadIcon});

}  // namespace

void UIPanel_CrossPromotion::OnInitUI() {
  UIPanelBase::OnInitUI();
  HideBy(btn_Close);
  btn_ok->Clicked.Add(this, &UIPanel_CrossPromotion::ClaimOrOpenPage);
}

// A panel without a request of this type also gives an empty id, so callers need to check only for
// emptiness.
std::string UIPanel_CrossPromotion::MessageId() const {
  const auto request = RequestAs<UIPanelData_CrossPromotion>();
  return request ? request->inAppMessagePackID : "";
}

Routine UIPanel_CrossPromotion::OnShowUI() {
  // Call `SetPackShow` first, because it starts the promotion whose data is used below.
  if (!MessageId().empty()) InAppMessageSystem::Instance().SetPackShow(MessageId());
  const std::string name = Activity_CrossPromotion::Instance().GetPackageName();
  txt_title->SetText(Format(Texts::Get("Promotion/PlayGame"), name));
  txt_desc->SetText(Texts::Get("Obj/Recommend/Games"));
  RefreshAction();
  ShowReward();
  LoadPicture();
  co_await UIPanelBase::OnShowUI();
}

Routine UIPanel_CrossPromotion::OnHideUI() {
  // If the picture is still loading, the endless rotation is still running and has to be stopped
  // here.
  spin_.Stop();
  if (!MessageId().empty()) InAppMessageSystem::Instance().SetPackHide(MessageId());
  co_await UIPanelBase::OnHideUI();
}

void UIPanel_CrossPromotion::OnAppFocus(bool focused) {
  if (focused) RefreshAction();
}

void UIPanel_CrossPromotion::RefreshAction() {
  const auto& promotion = Activity_CrossPromotion::Instance();
  const bool isTaken = promotion.ActivityData.Claimed;
  // A game that is not installed gets the text for playing, even if its reward was claimed. An
  // installed one gets `TakeItTerm` before the claim and `TakenTerm` after it. The styles below
  // depend on the claim alone, so a claimed game that was removed shows the play text in the dark
  // style.
  txt_ok->SetText(Texts::Get(!promotion.CheckInstalled() ? Terms::Play : isTaken ? TakenTerm : TakeItTerm));
  txt_ok->SetStyle(isTaken ? "text.button.dark" : "text.button");
  btn_ok->Get<Image>()->SetStyle(isTaken ? "button.no" : "button");
  if (isTaken) btnOutlineFX->StopFX();
}

void UIPanel_CrossPromotion::ShowReward() {
  const auto rewards = RewardsOf(Activity_CrossPromotion::Instance().ActivityConfig.InstalledRewards);
  // Without rewards the icon and the number are left as they are. Otherwise only the first reward
  // is displayed, although a claim grants the whole list.
  if (rewards.empty()) return;
  icon_.Show(rewards[0].ShowRewardPrefabName(), targetTran);
  txt_num->SetText(rewards[0].ShowRewardCountTxt());
}

void UIPanel_CrossPromotion::LoadPicture() {
  const auto& promotion = Activity_CrossPromotion::Instance();
  bgGO->Object().SetActive(false);
  loadingIcon->Object().SetActive(true);
  // A full relative turn every 3 seconds at constant speed ends where it began, so the repetition
  // has no visible jump. It runs until `Stop` is called.
  spin_ = Tween::LocalRotation(loadingIcon, {0, 0, -360}, 3).Relative().Ease(Ease::Linear).Loops(-1);
  RemoteTextureSystem::LoadTextureAsync(
      promotion.GetCrossPromoteTextureUrl(promotion.ActivityData.PackageID),
      [self = Ref<UIPanel_CrossPromotion>(this)](std::shared_ptr<Texture> texture) {
        // The panel may have been destroyed while the texture was loading.
        if (!self) return;
        self->spin_.Stop();
        self->loadingIcon->Object().SetActive(false);
        // Set the sprite before activating the image, so that the image never appears without its
        // picture.
        self->bgGO->SetSprite(ExtensionTool::Texture2DToSprite(std::move(texture)));
        self->bgGO->Object().SetActive(true);
      });
}

void UIPanel_CrossPromotion::ClaimOrOpenPage() {
  auto& promotion = Activity_CrossPromotion::Instance();
  // `AcceptTap` is checked last, so taps that are refused for another reason do not reach it.
  if (IsHiding || !promotion.HasPromotion() || !rest_.AcceptTap()) return;
  // The result of `TryClaimRewards` chooses the action: if nothing could be claimed, the tap opens
  // the game's page. If the claim succeeds, the rewards are granted and the button is refreshed to
  // show the claimed state.
  if (!promotion.TryClaimRewards()) return promotion.OpenCrossPromoteUrl();
  GrantPack(RewardsOf(promotion.ActivityConfig.InstalledRewards), "CrossPromotion");
  RefreshAction();
}

}  // namespace tansy
