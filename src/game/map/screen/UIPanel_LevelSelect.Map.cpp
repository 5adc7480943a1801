// The parts of the town's screen that move the camera, show new areas, and give rewards after the cut scenes
// of tasks.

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
#include "game/shell/wallet/Currencies.h"
#include "game/story/cutscenes/Cutscene.h"
#include "game/story/cutscenes/CutsceneManager.h"
#include "game/story/tasks/TaskConfig.h"
#include "game/story/tutorials/TutorialManager.h"
#include "game/story/user/UserModel.h"
#include "game/tasks/TaskNeeds.h"
#include "game/tasks/areas/UIPanelData_AreaFinished.h"
#include "game/tasks/areas/UIPanelData_NewAreaLocked.h"
#include "game/tasks/areas/UIPanel_AreaFinished.h"
#include "game/tasks/tip/UIPanelData_MainLineTaskTip.h"
#include "sdk/foundation/assets/SystemHostEvent.h"
#include "sdk/foundation/core/EventManager.h"
#include "sdk/foundation/core/SaveUtils.h"

namespace tansy {

using Osprey::EventManager::EventManager;
using Osprey::SaveData::SaveUtils;

namespace {

constexpr const char* ToFirstStar = "FirstCompeleteMapTask2";

Ref<MapCamera> TownCamera() {
  const Ref<MapManager> map = MapManager::Current();
  return map ? map->mapCamera() : Ref<MapCamera>();
}

/// Whether the camera isn't flying to a place any more.
bool HasArrived() {
  const Ref<MapCamera> camera = TownCamera();
  return !camera || !camera->IsFlying();
}

Ref<MapIndicatorObject> PlaceOf(const TaskConfig::TaskRef& task) {
  const Ref<MapManager> map = MapManager::Current();
  return task && map ? map->GetMapIndicatorObject(task->mapPoint) : Ref<MapIndicatorObject>();
}

bool CanTeach() {
  const Ref<UIPanel_LevelSelect> town = GameManager::Instance()->uIPanel_LevelSelect;
  if (!town || !town->Object().ActiveInScene() || MapManager::IsBlocked()) return false;
  // No tutorial may start while the camera moves to a task or a new area, since a panel opens on arrival.
  // `PanelShieldInput` is active during that time.
  const bool isLed = town->PanelShieldInput && town->PanelShieldInput->ActiveInScene();
  return !isLed && !UISystem::Instance().HasUI() && !UI_TutorManager::IsTutoring();
}

/// Starts the tutorial that leads to the first star. Waits while a panel or another tutorial covers the star.
/// If the player completes the task earlier, the tutorial is only marked as seen.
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
  // `PanelShieldInput` is still active if this screen was hidden while the camera was moving to a task.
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
  const Ref<MapCamera> camera = TownCamera();
  if (!place || !camera) return;
  const bool isIntro = taskId == "T_Area1_10010" || taskId == "T_Area1_10010_New";
  camera->ViewTarget(place->GetNode(), isIntro ? 0 : 1, MapCamera::Pace::Steady);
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
}

void UIPanel_LevelSelect::TryMoveCameraToCompleteTask() {
  // Don't redirect the camera while it moves to a task that the player has chosen.
  if (PanelShieldInput && PanelShieldInput->ActiveSelf()) return;
  for (const std::string& id : GameManager::Instance()->User->GetTasks(TaskStatus::Active)) {
    const TaskConfig::TaskRef task = TaskConfig::Current().GetItem(id);
    if (task && stars_.Has(id) && Currencies::CanAfford(CurrencyID::Coins, task->needCoins))
      return CameraMoveToTaskPoint(id, false);
  }
}

void UIPanel_LevelSelect::CameraMoveToPoint(Vec3 world, float seconds) const {
  if (const Ref<MapCamera> camera = TownCamera())
    camera->ViewPosition(world, seconds, MapCamera::Pace::Steady);
}

void UIPanel_LevelSelect::CameraMoveToLocalPoint(Vec3 local, float seconds, const std::string& areaId) {
  if (!presentAreaRoutine_) presentAreaRoutine_ = Start(PresentArea(local, seconds, areaId));
}

Routine UIPanel_LevelSelect::PresentArea(Vec3 local, float seconds, std::string areaId) {
  if (const Ref<MapCamera> camera = TownCamera()) {
    // Block all taps. Otherwise, the player could go to the board now, and the panel about the area would
    // open there.
    if (PanelShieldInput) PanelShieldInput->SetActive(true);
    camera->MoveToLocalPosition(local, seconds, MapCamera::Pace::Steady);
    co_await Until(&HasArrived);
    co_await Seconds(0.5f);
    if (camera) camera->SetOrthographicSizeByMoveToAction(8, 1, MapCamera::Pace::Steady);
    co_await Until(&HasArrived);
    if (PanelShieldInput) PanelShieldInput->SetActive(false);
  }
  // Open the panel immediately if possible, instead of adding it to the queue of panels. The queue waits
  // while characters talk, so the panel might not open until the player is on the board.
  const auto news = std::make_shared<UIPanelData_NewAreaLocked>(areaId);
  if (IsTownFree())
    UISystem::Instance().ShowUI(news);
  else
    UISystem::Instance().AddToWaitShowList(news);
  // Wait until the panel has opened. It then marks the area as shown, so that `WaitsToBeShown` returns false.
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
    // Mark a finished area as shown: the player knows it already.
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
         !TutorialManager::IsGuiding() && !isLed && !IsDecorating() && !(looks && looks->IsShow()) &&
         !GameManager::Instance()->AreRewardsFlying();
}

bool UIPanel_LevelSelect::HasAreaNews() {
  const Ref<GameManager> game = GameManager::Instance();
  return game && game->User &&
         (!UIPanel_AreaFinished::WaitingArea().empty() ||
          std::ranges::any_of(OpenedAreas, &OpenedArea::WaitsToBeShown));
}

void UIPanel_LevelSelect::CheckNewAreaInMain() {
  if (!HasAreaNews() || presentAreaRoutine_) return;
  // Wait until nothing covers the town, so that the player sees how the camera moves to the area.
  if (!IsTownFree()) return CheckNewAreaLater(0.2f);
  if (const std::string finished = UIPanel_AreaFinished::WaitingArea(); !finished.empty()) {
    UISystem::Instance().ShowUI(std::make_shared<UIPanelData_AreaFinished>(finished));
    // Another area may have been opened at the same time. Repeat this check, which shows the opened area as
    // soon as the panel about the finished area is closed.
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

void UIPanel_LevelSelect::onCutsceneFinished(Ref<Cutscene> /*cutscene*/, CutsceneStartType /*startType*/) {
  EventManager::UnregisterEvent(CutsceneManager::CutsceneFinishEvent, this,
                                &UIPanel_LevelSelect::onCutsceneFinished);
}

bool UIPanel_LevelSelect::GetAreaIsFnished(const std::string& areaId) {
  const auto* const tasks = TaskConfig::Current().tasksOfOneMapDic.Find(areaId);
  return tasks && std::ranges::all_of(*tasks, [](const std::string& id) {
           return GameManager::Instance()->User->IsFinished(id);
         });
}

void UIPanel_LevelSelect::CelebrateTask() {
  // Another cut scene may have started right after the cut scene of the task. If so, wait for its end.
  if (MapManager::IsBlocked()) return CallLater(0.2f, [this] { CelebrateTask(); });
  if (Object().ActiveInScene()) Start(PlayUIEffect_reward());
  for (const auto& fly : std::exchange(CutsceneCompleteAnimCB, {})) fly();
  // Raise this only after the rewards have started to fly. The panel about a finished area waits while
  // rewards are flying, but would open at once if they hadn't started yet.
  CheckAreaFinish->Raise();
  CallLater(1, [] {
    // If a cut scene is playing, `CelebrateTask` runs again after it and repeats this check.
    if (!MapManager::IsBlocked()) GameManager::Instance()->CheckExpLevel();
  });
}

void UIPanel_LevelSelect::RefreshAfterLoadFirestoreData() {
  if (isDressing) LeaveDecorations();
  CheckHaveDress();
  RefreshGiftIcon();
  RefreshCollectionRedPointState();
  // Stop showing a newly opened area: it may still be closed in the saved game that was just loaded.
  Stop(presentAreaRoutine_);
  if (PanelShieldInput) PanelShieldInput->SetActive(false);
  FindOpenedAreas();
  stars_.Clear();
  RefreshAllTaskInMap();
}

}  // namespace tansy
