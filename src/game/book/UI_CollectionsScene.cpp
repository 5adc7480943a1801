/*
 * Shows one area of the town and hands out its reward. `Init` stores the area and connects the
 * buttons, so it must run once, before `Refresh`, which redraws the cell from the state kept in
 * `CollectionsSceneSystem`. A tap on the claim button records the claim there, gives the items,
 * and raises a refresh event.
 */
#include "game/book/UI_CollectionsScene.h"

#include "engine/assets/Texts.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/controls/Button.h"
#include "game/book/CollectionsSceneSystem.h"
#include "game/shell/assets/ImageSpritesContainer.h"
#include "game/shell/audio/VibrateSystem.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/panels/UISystem.h"
#include "game/shell/popups/UI_InfoText.h"
#include "toolkit/ui_animation/UI_Manager.h"

namespace tansy {

COMPONENT(UI_CollectionsScene)
MEMBERS_OF(UI_CollectionsScene, t_Title, t_Desc, img_Scene, Scenery, View, completeTag, img_Mask,
           btn_GetReward, btn_Info, spritesContainer)

namespace {

/// If `isFaded` is true, shows a part of an area's picture in faded colours, like an old photo. Otherwise,
/// shows its normal colours. The picture is faded until the area is finished.
void Fade(const Ref<CanvasGroup>& part, bool isFaded, float saturation) {
  constexpr Color Paper(1, 0.95f, 0.87f);
  part->SetColor(isFaded ? Paper : Color::White);
  part->SetSaturation(isFaded ? saturation : 1);
}

}  // namespace

void UI_CollectionsScene::Init(std::shared_ptr<const AreaItem> area) {
  areaItem = std::move(area);
  const auto bind = [this](const Ref<Button>& button, void (UI_CollectionsScene::*action)()) {
    button->Clicked.Add(this, [this, action] {
      VibrateSystem::Haptic(HapticTypes::Selection);
      (this->*action)();
    });
  };
  bind(btn_GetReward, &UI_CollectionsScene::GiveReward);
  bind(btn_Info, &UI_CollectionsScene::GetInfo);
}

void UI_CollectionsScene::Refresh() {
  t_Title->SetText(Texts::Get(areaItem->key_Title));
  t_Desc->SetText(Texts::Get(areaItem->key_Desc));
  ShowPicture();
  const bool isFinished = CollectionsSceneSystem::GetAreaIsFnished(areaItem->id);
  const bool hasReward = CollectionsSceneSystem::Instance().HasReward(areaItem->id);
  // The picture keeps a quarter of its saturation, while the mask with the button loses all of it.
  Fade(View, !isFinished, 0.25f);
  Fade(img_Mask, !isFinished, 0);
  completeTag->SetActive(isFinished);
  img_Mask->Object().SetActive(!isFinished || hasReward);
  btn_GetReward->SetInteractable(hasReward);
  // The flag is set only if there is a reward, since `||` otherwise stops before the exchange.
  // From then on, further refreshes return here, so that the looping shake is started just once
  // per cell.
  if (!hasReward || std::exchange(isShowShakeAni, true)) return;
  Tween::ShakeRotation(btn_GetReward->GetNode(), 1, {.strength = Vec3(10), .randomness = 180, .fades = false})
      .Loops(-1);
}

void UI_CollectionsScene::ShowPicture() {
  img_Scene->SetSprite(spritesContainer->GetSprite(areaItem->picName));
  for (const Ref<Node>& one : Scenery->Children()) one->Object().SetActive(one->Name() == areaItem->picName);
}

void UI_CollectionsScene::GiveReward() {
  CollectionsSceneSystem& areas = CollectionsSceneSystem::Instance();
  // Asks again, because the button shows the state of the last `Refresh`. The claim is recorded
  // before the items are given, so that anything `Give` sets off already finds it recorded.
  if (!areas.HasReward(areaItem->id)) return;
  areas.SetAreaRewarded(areaItem->id);
  GameManager::Instance()->Give({.rewards = areaItem->ItemRewardList, .show = RewardShow::Popup});
  // Hides the button at once, without waiting for the next `Refresh`.
  img_Mask->Object().SetActive(false);
  OspreyCore::UI_Manager::Instance()->InvokeRefreshEvent("", "RefreshCollectionRedPointState");
}

void UI_CollectionsScene::GetInfo() {
  UISystem::Instance().ShowUI(std::make_shared<UI_InfoTextData>(Texts::Get(areaItem->key_Desc)));
}

}  // namespace tansy
