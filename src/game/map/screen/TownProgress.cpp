#include "game/map/screen/TownProgress.h"

#include <algorithm>

#include "engine/assets/Assets.h"
#include "engine/assets/Texts.h"
#include "game/map/areas/AreaConfig.h"
#include "game/map/screen/UIPanel_LevelSelect.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/names/EventActionConsts.h"
#include "game/story/tasks/TaskConfig.h"
#include "game/story/user/UserModel.h"
#include "game/tasks/TaskNeeds.h"
#include "sdk/foundation/core/EventManager.h"
#include "toolkit/ui_animation/UI_Manager.h"

namespace tansy {

using Osprey::EventManager::EventManager;

COMPONENT(TownProgress)
MEMBERS_OF(TownProgress, AreaCard, NextCard, AreaName, AreaCount, NextName, NextCost, AreaBar, NextPicture,
           Btn_Next)

void TownProgress::OnCreate() {
  Btn_Next->Clicked.Add(
      this, [this] { GameManager::Instance()->uIPanel_LevelSelect->CameraMoveToTaskPoint(taskId_, true); });
  EventManager::RegisterEvent<std::string>(osprey::game::TaskInfo::FinishTaskEvent,
                                           {this, [this](const std::string&) { Refresh(); }});
  const auto coins = [this](int32_t) { Refresh(); };
  EventManager::RegisterEvent<int32_t>(EventActionConsts::MapEvent_SpendCoin, {this, coins});
  EventManager::RegisterEvent<int32_t>(EventActionConsts::MapEvent_AddCoin, {this, coins});
  OspreyCore::UI_Manager::Instance()->RegisterRefreshEvent(Ref<SceneObject>(Object()),
                                                           {this, [this](const std::string&) { Refresh(); }},
                                                           "RefreshEvent_LanguageChanged");
}

void TownProgress::Refresh() {
  const Ref<GameManager> game = GameManager::Instance();
  if (!game || !game->User) return;
  UserModel& user = *game->User;
  const auto& areas = AreaConfig::Current().items;
  const auto isPresent = [&user](const AreaConfig::AreaRef& area) {
    return area->IsActive(user) && !area->IsFinished(user);
  };
  const auto area = std::ranges::find_if(areas, isPresent);
  ShowArea(area == areas.end() ? nullptr : area->get());

  // What the player can pay for goes first.
  TaskConfig::TaskRef next;
  for (const std::string& id : user.GetTasks(TaskStatus::Active)) {
    const TaskConfig::TaskRef task = TaskConfig::Current().GetItem(id);
    if (!task || (next && !CanComplete(*task))) continue;
    next = task;
    if (CanComplete(*task)) break;
  }
  ShowTask(next.get());
}

void TownProgress::ShowArea(const AreaItem* area) {
  AreaCard->SetActive(area != nullptr);
  if (!area) return;
  UserModel& user = *GameManager::Instance()->User;
  const auto done =
      std::ranges::count_if(area->finishTasks, [&](const std::string& id) { return user.IsFinished(id); });
  AreaName->SetText(Texts::Get(area->key_Title));
  AreaCount->SetText(std::to_string(done) + " / " + std::to_string(area->finishTasks.size()));
  AreaBar->SetValue(static_cast<float>(done) /
                    static_cast<float>(std::max<size_t>(1, area->finishTasks.size())));
}

void TownProgress::ShowTask(const TaskItem* task) {
  NextCard->SetActive(task != nullptr);
  if (!task) return;
  taskId_ = task->id;
  NextName->SetText(Texts::Get(task->taskDescribe));
  NextCost->SetText(std::to_string(task->needCoins));
  NextPicture->SetSprite(Assets::Load<Sprite>("Tasks[" + task->id + "]"));
  Btn_Next->Get<Image>()->SetStyle(CanComplete(*task) ? "button.honey" : "button.grey");
}

}  // namespace tansy
