#include "game/map/screen/UIPanel_LevelSelect.h"

#include "engine/tween/Tween.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/orders/customers/TaskOrderSystem.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/names/Consts.h"
#include "game/shell/panels/UISystem.h"
#include "game/story/tutorials/UI_TutorManager.h"
#include "sdk/foundation/core/SaveUtils.h"

namespace tansy {

COMPONENT(UIPanel_LevelSelect)
DERIVED_MEMBERS_OF(UIPanel_LevelSelect, UIPanelBase, settingRedPoint, TopBar, LeftBar, RightBar, BottomBar,
                   BTN_EnterMerge)

void UIPanel_LevelSelect::OnCreate() {
  if (BTN_EnterMerge)
    BTN_EnterMerge->Clicked.Add(this, [] {
      MergeLevelManager::Instance().ShowMergePanelByLevelType(MergeLevelManager::MapName_Main);
    });
}

Ref<TopResourceManager> UIPanel_LevelSelect::topResourceManager() const {
  return UISystem::Instance().topResourceManager;
}
Ref<SceneObject> UIPanel_LevelSelect::cutsceneMask() const { return UISystem::Instance().cutsceneMask; }

void UIPanel_LevelSelect::CheckAutoShowPackToday() {
  if (UI_TutorManager::IsTutoring() ||
      !Osprey::SaveData::SaveUtils::GetBool(Consts::SaveKey_Tutorial_FirstCompeleteMapTask2))
    return;
  if (std::exchange(TaskOrderSystem::Instance().NeedShowPanel, false))
    UISystem::Instance().ShowUI(
        std::make_shared<UIPanelDataBase>("UIPanel_OrderFrenzy", UIShowLayer::TopPopup));
}

void UIPanel_LevelSelect::AddCutsceneFinishFlyItem(const std::vector<MergeRewardItem>& rewards) {
  flyItems_.insert(flyItems_.end(), rewards.begin(), rewards.end());
}

void UIPanel_LevelSelect::OnCutsceneFinished(Ref<Cutscene> /*cutscene*/, CutsceneStartType /*startType*/) {
  if (const Ref<SceneObject> mask = cutsceneMask()) mask->SetActive(false);
  const std::vector<MergeRewardItem> rewards = std::exchange(flyItems_, {});
  GameManager::Instance()->GiveRewardList(rewards, "", Vec3(0), true, MergeLevelManager::MapName_Main, false,
                                          true);
  CallLater(1, [] { GameManager::Instance()->CheckExpLevel(); });
}

void UIPanel_LevelSelect::TweenBtnForward() {
  if (std::exchange(hasTween_, true)) return;
  SlideBars(500, 300, -800);
}

void UIPanel_LevelSelect::TweenBtnBack() {
  if (!std::exchange(hasTween_, false)) return;
  SlideBars(0, 0, 10).OnComplete(this, [this] {
    if (BTN_EnterMerge) UISystem::Instance().SetMergePos(BTN_EnterMerge->GetNode().Position());
  });
}

Tween UIPanel_LevelSelect::SlideBars(float top, float aside, float bottom) {
  constexpr float seconds = 0.35f;
  Tween::AnchoredX(LeftBar, -aside, seconds).Ease(Ease::OutBack);
  Tween::AnchoredX(RightBar, aside, seconds).Ease(Ease::OutBack);
  Tween::AnchoredY(BottomBar, bottom, seconds).Ease(Ease::OutBack);
  return Tween::AnchoredY(TopBar, top, seconds).Ease(Ease::OutBack);
}

}  // namespace tansy
