#include "game/map/screen/UIPanel_LevelSelect.h"

#include <algorithm>
#include <utility>

#include "engine/tween/Tween.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/map/areas/OpenedArea.h"
#include "game/orders/customers/TaskOrderSystem.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/names/Consts.h"
#include "game/shell/names/EventActionConsts.h"
#include "game/shell/panels/UISystem.h"
#include "game/shell/services/AnalyticsUtil.h"
#include "game/story/tasks/TaskConfig.h"
#include "game/story/tutorials/UI_TutorManager.h"
#include "game/tasks/areas/UIPanelData_NewAreaLocked.h"
#include "game/tasks/tip/UIPanelData_MainLineTaskTip.h"
#include "sdk/foundation/core/EventManager.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "toolkit/ui_animation/UI_Manager.h"

namespace tansy {

COMPONENT(UIPanel_LevelSelect)
DERIVED_MEMBERS_OF(UIPanel_LevelSelect, UIPanelBase, settingRedPoint, TopBar, LeftBar, RightBar, BottomBar,
                   BTN_EnterMerge, BTN_Task)

using Osprey::SaveData::SaveUtils;

void UIPanel_LevelSelect::OnCreate() {
  if (BTN_EnterMerge)
    BTN_EnterMerge->Clicked.Add(this, [] {
      MergeLevelManager::Instance().ShowMergePanelByLevelType(MergeLevelManager::MapName_Main);
    });
  if (BTN_Task)
    BTN_Task->Clicked.Add(this, [] {
      UISystem::Instance().ShowUI(
          std::make_shared<UIPanelDataBase>(Consts::UIPanel_AllTask, UIShowLayer::Popup));
    });
  OspreyCore::UI_Manager::Instance()->RegisterRefreshEvent(
      Ref<SceneObject>(Object()), {this, [this](const std::string&) { CheckNewAreaInMain(); }},
      "CheckNewAreaInMain");
  Osprey::EventManager::EventManager::RegisterEvent(EventActionConsts::MapEvent_UpdateLevel, this,
                                                    &UIPanel_LevelSelect::OnLevelUp);
}

Ref<TopResourceManager> UIPanel_LevelSelect::topResourceManager() const {
  return UISystem::Instance().topResourceManager;
}
Ref<SceneObject> UIPanel_LevelSelect::cutsceneMask() const { return UISystem::Instance().cutsceneMask; }

void UIPanel_LevelSelect::CheckAutoShowPackToday() {
  if (!UI_TutorManager::IsTutoring() && SaveUtils::GetBool(Consts::SaveKey_Tutorial_FirstCompeleteMapTask2))
    CheckActivityOpen();
}

void UIPanel_LevelSelect::CheckActivityOpen() {
  if (std::exchange(TaskOrderSystem::Instance().NeedShowPanel, false))
    UISystem::Instance().ShowUI(
        std::make_shared<UIPanelDataBase>(Consts::UIPanel_OrderFrenzy, UIShowLayer::TopPopup));
}

void UIPanel_LevelSelect::CameraMoveToTaskPoint(const std::string& taskId, bool showTask) {
  const TaskConfig::TaskRef task = TaskConfig::Current().GetItem(taskId);
  if (showTask && task && task->isBuild)
    UISystem::Instance().ShowUI(std::make_shared<UIPanelData_MainLineTaskTip>(taskId));
}

void UIPanel_LevelSelect::CheckNewAreaInMain() {
  const auto area = std::ranges::find_if(OpenedAreas, &OpenedArea::WaitsToBeShown);
  if (area == OpenedAreas.end()) return;
  AnalyticsUtil::TrackEvent(area->news, {{"label", ""}, {"value", ""}});
  SaveUtils::SetBool(area->shownKey, true);
  UISystem::Instance().ShowUI(std::make_shared<UIPanelData_NewAreaLocked>(area->id));
}

void UIPanel_LevelSelect::AddCutsceneFinishFlyItem(const std::vector<MergeRewardItem>& rewards) {
  flyItems_.insert(flyItems_.end(), rewards.begin(), rewards.end());
}

void UIPanel_LevelSelect::OnCutsceneFinished(Ref<Cutscene> /*cutscene*/, CutsceneStartType /*startType*/) {
  if (const Ref<SceneObject> mask = cutsceneMask()) mask->SetActive(false);
  RefreshAllTaskInMap();
  CheckAreaFinish->Raise();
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
