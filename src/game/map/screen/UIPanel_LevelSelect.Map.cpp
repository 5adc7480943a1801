// How the screen leads through the town: camera moves, new areas, the end of the story's scenes.

#include "game/map/screen/UIPanel_LevelSelect.h"

#include <algorithm>
#include <utility>

#include "game/lessons/UI_TutorManager.h"
#include "game/map/areas/AreaConfig.h"
#include "game/map/areas/OpenedArea.h"
#include "game/map/camera/MapCamera.h"
#include "game/map/objects/MapIndicatorObject.h"
#include "game/map/scene/MapManager.h"
#include "game/map/skins/SkinCustomizePanel.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/names/Consts.h"
#include "game/shell/panels/UISystem.h"
#include "game/shell/services/AnalyticsUtil.h"
#include "game/story/cutscenes/Cutscene.h"
#include "game/story/tasks/TaskConfig.h"
#include "game/story/user/UserModel.h"
#include "game/tasks/TaskNeeds.h"
#include "game/tasks/areas/UIPanelData_AreaFinished.h"
#include "game/tasks/areas/UIPanelData_NewAreaLocked.h"
#include "game/tasks/areas/UIPanel_AreaFinished.h"
#include "game/tasks/tip/UIPanelData_MainLineTaskTip.h"
#include "sdk/foundation/assets/SystemHostEvent.h"
#include "sdk/foundation/core/SaveUtils.h"

namespace tansy {

using Osprey::SaveData::SaveUtils;

namespace {

constexpr const char *ToBoard = "FirstEnterScene", *ToFirstStar = "FirstCompeleteMapTask2";

Ref<MapCamera> MapEye() {
  const Ref<MapManager> map = MapManager::Current();
  return map ? map->mapCamera() : Ref<MapCamera>();
}

/// There, or where the player's finger has ended the flight.
bool HasArrived() {
  const Ref<MapCamera> eye = MapEye();
  return !eye || !eye->IsFlying();
}

Ref<MapIndicatorObject> PlaceOf(const TaskConfig::TaskRef& task) {
  const Ref<MapManager> map = MapManager::Current();
  return task && map ? map->GetMapIndicatorObject(task->mapPoint) : Ref<MapIndicatorObject>();
}

bool CanTeach() {
  const Ref<UIPanel_LevelSelect> town = GameManager::Instance()->uIPanel_LevelSelect;
  if (!town || !town->Object().ActiveInScene() || MapManager::IsBlocked()) return false;
  // While the camera leads to a task, its panel is about to open.
  const bool isLed = town->PanelShieldInput && town->PanelShieldInput->ActiveInScene();
  return !isLed && !UISystem::Instance().HasUI() && !UI_TutorManager::IsTutoring();
}

/// Whoever finds the board by himself needs no other way there.
Routine LeadToBoard() {
  const auto isNew = [] { return !SaveUtils::GetBool(Consts::SaveKey_Tutorial_FirstEnterMergePage); };
  while (isNew() && !CanTeach()) co_await Seconds(0.1f);
  UI_TutorManager::RunOnce(ToBoard, isNew());
}

/// The task's own panel may lie over its star, or the lesson that led back to town. Whoever does the
/// task meanwhile needs no other.
Routine LeadToFirstStar() {
  while (CanCompleteFirst() && !CanTeach()) co_await Seconds(0.1f);
  UI_TutorManager::RunOnce(ToFirstStar, CanCompleteFirst());
}

bool IsFirstStarDue() {
  return SaveUtils::GetBool(Consts::SaveKey_Tutorial_FirstCompeleteMapTask) &&
         !UI_TutorManager::HasHad(ToFirstStar);
}

}  // namespace

void UIPanel_LevelSelect::OnActivate() {
  // Whoever was led somewhere when the screen went is free again.
  if (PanelShieldInput) PanelShieldInput->SetActive(false);
  RefreshCPTask();
}

void UIPanel_LevelSelect::ForgetMarks() {
  stars_.Clear();
  dressPoints_.Clear();
}

void UIPanel_LevelSelect::CameraMoveToTaskPoint(const std::string& taskId, bool showTask) {
  const TaskConfig::TaskRef task = TaskConfig::Current().GetItem(taskId);
  const Ref<MapIndicatorObject> place = PlaceOf(task);
  const Ref<MapCamera> eye = MapEye();
  if (!place || !eye) return;
  const bool isIntro = taskId == "T_Area1_10010" || taskId == "T_Area1_10010_New";
  // The player waits for the panel that opens there.
  const float seconds = showTask ? 0.5f : 1;
  eye->ViewTarget(place->GetNode(), isIntro ? 0 : seconds);
  if (showTask && !isIntro) Start(ShowTaskThere(task));
}

Routine UIPanel_LevelSelect::ShowTaskThere(std::shared_ptr<const TaskItem> task) {
  if (PanelShieldInput) PanelShieldInput->SetActive(true);
  co_await Until(&HasArrived);
  if (PanelShieldInput) PanelShieldInput->SetActive(false);
  if (!task->isBuild) co_return;
  const auto tip = std::make_shared<UIPanelData_MainLineTaskTip>(task->id);
  tip->isAwaited = true;
  UISystem::Instance().ShowUI(tip);
}

void UIPanel_LevelSelect::OnBackFromBoard() {
  TryMoveCameraToCompleteTask();
  if (IsFirstStarDue()) Osprey::SystemHostEvent::Instance()->Start(LeadToFirstStar());
  BeginVisit();
}

void UIPanel_LevelSelect::GoOnTeaching() {
  if (!UI_TutorManager::HasHad(ToBoard)) Osprey::SystemHostEvent::Instance()->Start(LeadToBoard());
  if (IsFirstStarDue()) OnBackFromBoard();
}

void UIPanel_LevelSelect::TryMoveCameraToCompleteTask() {
  // The player is on the way to a task of his choice.
  if (PanelShieldInput && PanelShieldInput->ActiveSelf()) return;
  for (const std::string& id : GameManager::Instance()->User->GetTasks(TaskStatus::Active)) {
    const TaskConfig::TaskRef task = TaskConfig::Current().GetItem(id);
    if (task && stars_.Has(id) && CanComplete(*task)) return CameraMoveToTaskPoint(id, false);
  }
}

void UIPanel_LevelSelect::CameraMoveToPoint(Vec3 world, float seconds) const {
  if (const Ref<MapCamera> eye = MapEye()) eye->ViewPosition(world, seconds);
}

void UIPanel_LevelSelect::CameraMoveToLocalPoint(Vec3 local, float seconds, const std::string& areaId) {
  if (!presentsArea_) presentsArea_ = Start(PresentArea(local, seconds, areaId));
}

Routine UIPanel_LevelSelect::PresentArea(Vec3 local, float seconds, std::string areaId) {
  if (const Ref<MapCamera> eye = MapEye()) {
    // Whoever went to the board now would hear of the area when he has long been there.
    if (PanelShieldInput) PanelShieldInput->SetActive(true);
    eye->MoveToLocalPosition(local, seconds);
    co_await Until(&HasArrived);
    co_await Seconds(0.5f);
    if (eye) eye->SetOrthographicSizeByMoveToAction(8, 1);
    co_await Until(&HasArrived);
    if (PanelShieldInput) PanelShieldInput->SetActive(false);
  }
  // The queue would wait for whoever talks in the town, and then cover the board.
  const auto news = std::make_shared<UIPanelData_NewAreaLocked>(areaId);
  IsTownFree() ? UISystem::Instance().ShowUI(news) : UISystem::Instance().AddToWaitShowList(news);
  // Only the panel knows when the player has seen it.
  const OpenedArea* const area = OpenedArea::Find(areaId);
  const auto wasSeen = [area] { return !area || !area->WaitsToBeShown(); };
  co_await Until(wasSeen);
  RefreshCPTask();
}

void UIPanel_LevelSelect::FindOpenedAreas() {
  for (const OpenedArea& one : OpenedAreas) {
    const AreaConfig::AreaRef area = AreaConfig::Current().GetItem(one.id);
    if (!area || area->activeTask.empty() || !area->IsActive(*GameManager::Instance()->User)) continue;
    SaveUtils::SetBool(one.openedKey, true);
    // Nothing is new where everything is done.
    if (area->IsFinished(*GameManager::Instance()->User)) SaveUtils::SetBool(one.shownKey, true);
  }
  RefreshCPTask();
  if (HasAreaNews()) CheckNewAreaLater(1);
}

void UIPanel_LevelSelect::CheckNewAreaLater(float seconds) {
  if (std::exchange(looksForArea_, true)) return;
  CallLater(seconds, [this] {
    looksForArea_ = false;
    CheckNewAreaInMain();
  });
}

bool UIPanel_LevelSelect::IsTownFree() const {
  const bool isLed = PanelShieldInput && PanelShieldInput->ActiveSelf();
  const Ref<SkinCustomizePanel> looks = SkinCustomizePanel::Current();
  return Object().ActiveInScene() && !MapManager::IsBlocked() && !UISystem::Instance().HasUI() &&
         !UI_TutorManager::IsTutoring() && !isLed && !IsDecorating() && !(looks && looks->IsShow()) &&
         !GameManager::Instance()->AreRewardsFlying();
}

bool UIPanel_LevelSelect::HasAreaNews() {
  return !UIPanel_AreaFinished::WaitingArea().empty() ||
         std::ranges::any_of(OpenedAreas, &OpenedArea::WaitsToBeShown);
}

void UIPanel_LevelSelect::CheckNewAreaInMain() {
  if (!HasAreaNews() || presentsArea_) return;
  // What lies over the town would hide the way there.
  if (!IsTownFree()) return CheckNewAreaLater(0.2f);
  if (const std::string finished = UIPanel_AreaFinished::WaitingArea(); !finished.empty()) {
    UISystem::Instance().ShowUI(std::make_shared<UIPanelData_AreaFinished>(finished));
    // The area that opens with it follows when the panel has gone.
    return CheckNewAreaLater(0.2f);
  }
  const auto area = std::ranges::find_if(OpenedAreas, &OpenedArea::WaitsToBeShown);
  AnalyticsUtil::TrackEvent(area->news, {{"label", ""}, {"value", ""}});
  CameraMoveToLocalPoint(area->view, 1, area->id);
}

void UIPanel_LevelSelect::AddCutsceneFinishFlyItem(const std::vector<MergeRewardItem>& rewards) {
  CutsceneCompleteAnimCB.push_back(
      [rewards] { GameManager::Instance()->Give({.rewards = rewards, .show = RewardShow::FlightAlone}); });
}

void UIPanel_LevelSelect::OnCutsceneFinished(Ref<Cutscene> /*cutscene*/, CutsceneStartType /*startType*/) {
  if (const Ref<SceneObject> mask = cutsceneMask()) mask->SetActive(false);
  ShowAllMapStar();
  RefreshAllTaskInMap();
  CallLater(0.1f, [this] { CelebrateTask(); });
}

void UIPanel_LevelSelect::CelebrateTask() {
  // A scene of the story's own may have followed that of the task.
  if (MapManager::IsBlocked()) return CallLater(0.2f, [this] { CelebrateTask(); });
  if (Object().ActiveInScene()) Start(PlayUIEffect_reward());
  for (const auto& fly : std::exchange(CutsceneCompleteAnimCB, {})) fly();
  // After the rewards, so that the panel of a finished area waits until they have landed.
  CheckAreaFinish->Raise();
  CallLater(1, [] {
    // The end of the next scene looks again.
    if (!MapManager::IsBlocked()) GameManager::Instance()->CheckExpLevel();
  });
}

void UIPanel_LevelSelect::RefreshAfterLoadFirestoreData() {
  CheckHaveDress();
  RefreshGiftIcon();
  RefreshCollectionRedPointState();
  // The area that is being shown may have opened in the other town only.
  Stop(presentsArea_);
  if (PanelShieldInput) PanelShieldInput->SetActive(false);
  FindOpenedAreas();
  stars_.Clear();
  RefreshAllTaskInMap();
}

}  // namespace tansy
