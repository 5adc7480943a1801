/*
 * Fills two cards, one for the current area and one for a suggested task. Finished tasks and
 * changed needs only set `isOld_`, and the next late frame calls `Refresh`, which picks the area
 * and the task and passes them to `ShowArea` and `ShowTask`. Activation and a change of language
 * refresh the cards directly.
 */
#include "game/map/screen/TownProgress.h"

#include <algorithm>

#include "base/Format.h"
#include "engine/assets/Texts.h"
#include "game/map/areas/AreaConfig.h"
#include "game/map/screen/UIPanelData_CollectedTown.h"
#include "game/map/screen/UIPanel_LevelSelect.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/panels/UISystem.h"
#include "game/shell/wallet/Currencies.h"
#include "game/story/tasks/TaskConfig.h"
#include "game/story/user/UserModel.h"
#include "game/tasks/TaskCells.h"
#include "sdk/foundation/core/EventManager.h"
#include "toolkit/ui_animation/UI_Manager.h"

namespace tansy {

using Osprey::EventManager::EventManager;

COMPONENT(TownProgress)
MEMBERS_OF(TownProgress, AreaCard, NextCard, AreaName, AreaCount, NextName, NextCost, AreaBar, NextPicture,
           Btn_Next, Coin, NextThing, Missing)

void TownProgress::OnCreate() {
  AreaCard->Get<Button>()->Clicked.Add(
      this, [] { UISystem::Instance().ShowUI(std::make_shared<UIPanelData_CollectedTown>()); });
  // Reads `taskId_` when tapped, so the button follows whichever task `ShowTask` displayed last.
  Btn_Next->Clicked.Add(
      this, [this] { GameManager::Instance()->uIPanel_LevelSelect->CameraMoveToTaskPoint(taskId_, true); });
  EventManager::RegisterEvent<std::string>(osprey::game::TaskInfo::FinishTaskEvent,
                                           {this, [this](const std::string&) { isOld_ = true; }});
  OnNeedsChanged(this, [this] { isOld_ = true; });
  OspreyCore::UI_Manager::Instance()->RegisterRefreshEvent(Ref<SceneObject>(Object()),
                                                           {this, [this](const std::string&) { Refresh(); }},
                                                           "RefreshEvent_LanguageChanged");
}

void TownProgress::OnLateFrame() {
  // However many events arrive between two late frames, the cards are rebuilt once.
  if (isOld_) Refresh();
}

void TownProgress::Refresh() {
  isOld_ = false;
  const Ref<GameManager> game = GameManager::Instance();
  if (!game || !game->User) return;
  UserModel& user = *game->User;
  const auto& areas = AreaConfig::Current().items;
  const auto isPresent = [&user](const AreaConfig::AreaRef& area) {
    return area->IsActive(user) && !area->IsFinished(user);
  };
  // The first area in the order of the config that is active but not finished counts as current.
  // If there is none, the card is hidden.
  const auto area = std::ranges::find_if(areas, isPresent);
  ShowArea(area == areas.end() ? nullptr : area->get());

  // Prefer a task that the player can complete now, then a task for which they have enough coins, then any
  // other.
  TaskConfig::TaskRef next;
  // Lower than the lowest rank, so that even a task of rank 0 is chosen if there is nothing
  // better.
  int best = -1;
  for (const std::string& id : user.GetTasks(TaskStatus::Active)) {
    const TaskConfig::TaskRef task = TaskConfig::Current().GetItem(id);
    if (!task) continue;
    const int rank = CanComplete(*task)                                          ? 2
                     : Currencies::CanAfford(CurrencyID::Coins, task->needCoins) ? 1
                                                                                 : 0;
    // Among tasks of equal rank the first one stays: with ranks 0, 1, 1, 2 the choice moves to the
    // second task, skips the third and ends at the fourth.
    if (rank <= best) continue;
    best = rank;
    next = task;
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
  // An area without tasks would divide by zero; with a divisor of at least 1 its bar shows 0. With
  // 3 of 12 tasks done, the bar is at 0.25.
  AreaBar->SetValue(static_cast<float>(done) /
                    static_cast<float>(std::max<size_t>(1, area->finishTasks.size())));
}

void TownProgress::ShowTask(const TaskItem* task) {
  NextCard->SetActive(task != nullptr);
  if (!task) return;
  taskId_ = task->id;
  NextName->SetText(Texts::Get(task->taskDescribe));
  ShowWhatIsMissing(*task);
  ShowPicture(NextPicture, task->id);
  Btn_Next->Get<Image>()->SetStyle(CanComplete(*task) ? "button.honey" : "button.grey");
}

void TownProgress::ShowWhatIsMissing(const TaskItem& task) {
  std::vector<TaskNeed> missing = NeedsOf(task);
  std::erase_if(missing, [](const TaskNeed& need) { return need.IsMet(); });
  const bool isPaid = Currencies::CanAfford(CurrencyID::Coins, task.needCoins);
  // Coins come first: as long as they don't suffice, the button keeps showing the price, and all
  // missing items compete for the places on the picture.
  const bool lacksOnlyThings = isPaid && !missing.empty();
  Coin->SetActive(!lacksOnlyThings);
  if (lacksOnlyThings) {
    thingOnButton_.Show(missing.front().icon, NextThing);
    NextCost->SetText(missing.front().CountText());
    // The item on the button must not appear on the picture as well. With enough coins and three
    // items missing, the button takes the first and the picture gets the other two.
    missing.erase(missing.begin());
  } else {
    thingOnButton_.Clear();
    NextCost->SetText(Format("{0:n0}", task.needCoins));
  }
  // Items beyond the available places, at most two, aren't shown. Places without an item are
  // switched off, so nothing remains from the previous task.
  for (size_t i = 0; i < Missing.size() && i < thingsOnPicture_.size(); ++i) {
    Missing[i]->Object().SetActive(i < missing.size());
    if (i < missing.size()) thingsOnPicture_[i].Show(missing[i].icon, Missing[i]);
  }
}

}  // namespace tansy
