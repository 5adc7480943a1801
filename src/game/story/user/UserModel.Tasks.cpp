// The part of UserModel that finishes tasks: takes the cost, grants the rewards, plays the cut scene.

#include "game/story/user/UserModel.h"

#include <algorithm>
#include <array>

#include "base/Guard.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/board/rules/MergeController.h"
#include "game/map/scene/BraeEnvController.h"
#include "game/map/screen/UIPanel_LevelSelect.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/names/Consts.h"
#include "game/shell/names/EventActionConsts.h"
#include "game/shell/services/AnalyticsUtil.h"
#include "game/shell/wallet/Currencies.h"
#include "game/story/cutscenes/Cutscene.h"
#include "game/story/cutscenes/CutsceneManager.h"
#include "game/story/tasks/AtTaskDone.h"
#include "game/story/tasks/TaskConfig.h"
#include "game/tasks/TaskNeeds.h"
#include "sdk/foundation/bridge/KestrelSdk.h"
#include "sdk/foundation/core/EventManager.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "sdk/foundation/core/TimerSystem.h"
#include "toolkit/ui_animation/UI_Manager.h"

namespace tansy {

using Osprey::SaveData::SaveUtils;

namespace {

constexpr const char* MainBoard = MergeLevelManager::MapName_Main;

/// Takes items from the player: first those on the cells of the board, then those in the board's bags.
void TakeItems(const std::string& board, const std::vector<MergeRewardItem>& items) {
  MergeLevelManager::Instance().RemoveDateFromMap(board, items, /*unspwanItem=*/true, /*onlyToolBag=*/false);
}

/// Takes items from the player: first those in the board's bags, where players keep them for the town, then
/// those on the cells of the board.
void TakeFromBagsFirst(const std::string& board, const std::vector<MergeRewardItem>& items) {
  MergeLevelManager& boards = MergeLevelManager::Instance();
  for (const MergeRewardItem& need : items) {
    const int32_t inBags = std::min(need.num, boards.Find(board)->CountInBags(need.name));
    boards.RemoveDateFromMap(board, {{need.name, inBags}}, /*unspwanItem=*/false, /*onlyToolBag=*/true);
    TakeItems(board, {{need.name, need.num - inBags}});
  }
}

void RefreshMarksOnBoard() {
  if (const Ref<MergeController> board = *MergeController::CurrentController)
    board->RefreshMergeItemByCompleteTask();
}

void Refresh(const char* group) { OspreyCore::UI_Manager::Instance()->InvokeRefreshEvent("", group); }

std::string NameOfOpenBoard() {
  const auto board = MergeLevelManager::Instance().CurrentMapData;
  return board ? board->LevelName : "";
}

Ref<UIPanel_LevelSelect> MapScreen() { return GameManager::Instance()->uIPanel_LevelSelect; }

}  // namespace

bool UserModel::CompleteTask(const TaskItem& taskItem, Vec3 flyPos, bool isMainlineTask) {
  const auto task = GetTaskInfo(taskItem.id);
  if (task->Status() != TaskStatus::Active) return false;
  if (isMainlineTask && !CanComplete(taskItem)) return false;

  Osprey::EventManager::EventManager::ExecuteEvent(EventActionConsts::MapEvent_TaskComplete);
  Osprey::EventManager::EventManager::ExecuteEvent(EventActionConsts::MapEvent_RefreshTaskNum);
  if (isMainlineTask) {
    if (taskItem.needCoins > 0) Currencies::Spend(CurrencyID::Coins, taskItem.needCoins, "finishTask");
    TakeFromBagsFirst(MainBoard, taskItem.needItemList());
  }
  task->SetStatus(TaskStatus::Finish, true);
  _taskLastAndNewState->SetTaskStateAndAddNewTask(*task);
  last_Task_Id = taskItem.id;

  const Ref<GameManager> game = GameManager::Instance();
  game->ResetUpLoadCloudCountDown();
  game->SavePlayerDataAndUploadCloud(false);
  const std::vector<MergeRewardItem> rewards = taskItem.rewardItemList();
  if (taskItem.isBuild) {
    Refresh("UiSelect_CheckHaveDress");
    // Grant the rewards now, but let them fly to the top bar only after the cut scene has shown what was
    // built.
    game->Give({.rewards = rewards});
    if (MapScreen()) MapScreen()->AddCutsceneFinishFlyItem(rewards);
  } else {
    RefreshMarksOnBoard();
    game->Give({.rewards = rewards, .show = RewardShow::Flight, .from = flyPos});
  }
  for (const TaskStep& step : AtTaskDone::All()) RunGuarded("A task is done", [&] { step.take(taskItem); });
  WaitExitUIAndPlayCutscene(taskItem.GetStartBuildCutsceneIdPath());
  if (MapScreen()) MapScreen()->DestroyOldTaskStar(taskItem.id);

  AnalyticsTask(taskItem);
  Refresh("RefreshEvent_CheckBtnDungeon");
  SaveUtils::SetLong("lastTaskCompleteTime", Osprey::Timer::TimerSystem::UtcNow().UtcTicks());
  Refresh("RefreshEvent_ResetCheckActivityIcon");
  return true;
}

void UserModel::FinishEventTask(const std::string& board, const std::vector<MergeRewardItem>& needs,
                                const std::function<void()>& complete, const RewardGrant& grant) {
  TakeItems(board, needs);
  complete();
  RefreshMarksOnBoard();
  const Ref<GameManager> game = GameManager::Instance();
  game->Give(grant);
  // Upload the saved game immediately, without waiting for the next regular upload.
  game->ResetUpLoadCloudCountDown();
  game->SavePlayerDataAndUploadCloud(true);
}

void UserModel::WaitExitUIAndPlayCutscene(const std::string& buildId) {
  const Ref<UIPanel_LevelSelect> screen = MapScreen();
  const Ref<CutsceneManager> scenes = CutsceneManager::Current();
  if (buildId.empty() || !scenes) {
    if (screen) screen->RefreshAllTaskInMap();
    return;
  }
  if (screen && screen->cutsceneMask()) screen->cutsceneMask()->SetActive(true);
  if (const Ref<BraeEnvController> map = *BraeEnvController::current) map->SetStatus(BraeEnvStatus::Normal);
  const Ref<Cutscene> scene = scenes->Play(buildId, CutsceneStartType::Task, true);
  if (!screen) return;
  // If the cut scene is missing, continue as if it had just ended.
  if (!scene) return screen->OnCutsceneFinished(nullptr, CutsceneStartType::Task);
  // Hide the star buttons that mark open tasks on the map. They would cover what the cut scene shows.
  screen->HideAllMapStar();
  scene->CutsceneFinished.Add(screen.Get(), [screen](Cutscene& ended) {
    screen->OnCutsceneFinished(&ended, CutsceneStartType::Task);
  });
}

void UserModel::AnalyticsTask(const TaskItem& taskItem) {
  TrickRecore(taskItem.id);
  constexpr std::array firstTaskKeys = {Consts::SaveKey_Map_Area2_FTask, Consts::SaveKey_Map_Area3_FTask,
                                        Consts::SaveKey_Map_Area4_FTask, Consts::SaveKey_Map_Area5_FTask};
  for (int area = 2; area <= 5; ++area)
    if (taskItem.areaId == "Map_Area" + std::to_string(area))
      CheckAreaFTask(firstTaskKeys[static_cast<size_t>(area - 2)], area);
  AnalyticsUtil::TrackEvent("mission_start", {{"label", ""}, {"value", ""}});
  Osprey::KestrelSdk::Instance().SaveUserAttribute("");
}

void UserModel::CheckAreaFTask(const std::string& key, int area) {
  if (SaveUtils::GetBool(key)) return;
  SaveUtils::SetBool(key, true);
  AnalyticsUtil::trackMainLine("Map_Area", area);
}

void UserModel::TrickRecore(const std::string& taskId) {
  const std::string board = NameOfOpenBoard();
  AnalyticsUtil::TrackEvent("complete_orders", {{"label", taskId}, {"catalog", board}});
  if (board != MainBoard) return;
  SaveUtils::SetInt(Consts::SaveKey_MainLineEnergy, 0);
  SaveUtils::SetInt(Consts::SaveKey_MainLineGems, 0);
}

}  // namespace tansy
