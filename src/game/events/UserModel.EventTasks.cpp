// The functions of `UserModel` that complete tasks of events. The player pays for each task with items from
// the board.

#include "game/story/user/UserModel.h"

#include <algorithm>

#include "game/board/record/MergeLevelManager.h"
#include "game/events/dress_up/DressUpActiveManager.h"
#include "game/events/theme_tasks/ThemeTaskManager.h"
#include "game/shell/manager/GameManager.h"

namespace tansy {

namespace {

template <class Task>
bool IsOpen(const std::vector<Task>& open, const Task& task) {
  return task && std::ranges::find(open, task) != open.end();
}

}  // namespace

// Takes `taskItem` by value, because callers may pass an element of `NowOpenThemeTask`. This function changes
// that list, so a reference to the element could become invalid.
bool UserModel::CompleteTask(std::shared_ptr<ThemeTaskItem> taskItem, Vec3 flyPos) {
  ThemeTaskManager& theme = ThemeTaskManager::Current();
  if (!IsOpen(theme.NowOpenThemeTask, taskItem)) return false;
  FinishEventTask(
      MergeLevelManager::MapName_Main, taskItem->needItemList(), [&] { theme.CompleteTask(taskItem); },
      {.rewards = taskItem->rewardItemList(theme.TTActType), .show = RewardShow::Flight, .from = flyPos});
  return true;
}

bool UserModel::CompleteTask(std::shared_ptr<DressUpActiveTaskItem> taskItem, Vec3 flyPos) {
  DressUpActiveManager& event = DressUpActiveManager::Instance();
  if (!IsOpen(event.NowOpenTask, taskItem)) return false;
  const auto open = MergeLevelManager::Instance().CurrentMapData;
  const std::string board = open ? open->LevelName : MergeLevelManager::MapName_Main;
  FinishEventTask(event.PayingBoard(*taskItem), taskItem->needItemList(),
                  [&] { event.CompeleteTask(taskItem); },
                  {.rewards = taskItem->rewardItemList(),
                   .reason = "dress_up",
                   .show = RewardShow::Flight,
                   .from = flyPos,
                   .board = board});
  TrickRecore(taskItem->id);
  return true;
}

}  // namespace tansy
