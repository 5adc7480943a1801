/*
 * Compares what tasks need with what the player owns, and opens or closes the board. `NeedsOf`
 * pairs each needed item with the number on one board, and `ProgressOf` sums up such a list.
 * `CanComplete` instead reads the coins and items directly, and both checks for open tasks build
 * on it. Nothing is cached, so a result holds only until coins or items change.
 */
#include "game/tasks/TaskNeeds.h"

#include <algorithm>
#include <array>

#include "base/Format.h"
#include "game/board/items/Wisher.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/board/rules/MergeController.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/names/Consts.h"
#include "game/shell/wallet/Currencies.h"
#include "game/story/tasks/TaskConfig.h"
#include "game/story/user/UserModel.h"

namespace tansy {

std::string TaskNeed::CountText() const { return Format("{0}/{1}", owned, needed); }

std::vector<TaskNeed> NeedsOf(const std::vector<MergeRewardItem>& items, const std::string& board) {
  std::vector<TaskNeed> needs;
  for (const MergeRewardItem& need : items) {
    const std::string icon = need.ShowRewardPrefabName();
    needs.push_back({icon, MergeLevelManager::Instance().ReturnItemNumByPrefabName(icon, board), need.num});
  }
  return needs;
}

std::vector<TaskNeed> NeedsOf(const TaskItem& task) { return NeedsOf(task.needItemList(), task.levelName); }

std::vector<TaskNeed> ShownNeedsOf(const TaskItem& task) {
  std::vector<TaskNeed> needs = NeedsOf(task);
  if (needs.size() > MostShownNeeds) needs.resize(MostShownNeeds);
  return needs;
}

TaskProgress ProgressOf(const std::vector<TaskNeed>& needs) {
  // Must come first, since `all_of` is also true for an empty list. Needs at 3/3 and 1/2 give
  // `Started`; a single need at 1/2 gives `NotStarted`, because a partly filled need isn't met.
  if (std::ranges::all_of(needs, &TaskNeed::IsMet)) return TaskProgress::Ready;
  return std::ranges::any_of(needs, &TaskNeed::IsMet) ? TaskProgress::Started : TaskProgress::NotStarted;
}

bool CanComplete(const TaskItem& task) {
  if (!Currencies::CanAfford(CurrencyID::Coins, task.needCoins)) return false;
  // Goes through the full list, including needs that `ShownNeedsOf` cuts off.
  return std::ranges::all_of(task.needItemList(), [](const MergeRewardItem& need) {
    return MergeLevelManager::Instance().ReturnItemNumByPrefabName(
               need.name, MergeLevelManager::MapName_Main) >= need.num;
  });
}

bool CanCompleteFirst() {
  const auto& tasks = TaskConfig::Current().items;
  // `EntryAt(0)` needs at least one entry.
  if (tasks.Count() == 0) return false;
  const auto& [id, task] = tasks.EntryAt(0);
  return GameManager::Instance()->User->GetTaskInfo(id)->Status() == TaskStatus::Active && CanComplete(*task);
}

bool CanCompleteAny() {
  const std::shared_ptr<UserModel> user = GameManager::Instance()->User;
  // Without a user the result is false, and ids without a configured task are skipped.
  return user && std::ranges::any_of(user->GetTasks(TaskStatus::Active), [](const std::string& id) {
           const auto task = TaskConfig::Current().GetItem(id);
           return task && CanComplete(*task);
         });
}

namespace {

std::vector<std::shared_ptr<const TaskItem>> OpenTasksOn(const std::string& board) {
  std::vector<std::shared_ptr<const TaskItem>> tasks;
  if (const std::shared_ptr<UserModel> user = GameManager::Instance()->User)
    for (const std::string& id : user->GetTasksByLevelName(board, {TaskStatus::Active}))
      if (const auto task = TaskConfig::Current().GetItem(id)) tasks.push_back(task);
  return tasks;
}

// Returns the description of the first open task on the main board that needs `thing`, or an empty
// wording. The one-element array lets `NeededBy` test a single task.
Wording TaskWaitingFor(const std::string& thing) {
  for (const auto& task : OpenTasksOn(MergeLevelManager::MapName_Main))
    if (NeededBy(std::array{task}, thing) > 0) return Texts::Get(task->taskDescribe);
  return {};
}

// `needs` adds up all open tasks of the given board: if two of them need 2 and 1 of a thing, it
// returns 3. `purpose` names just one task.
const AddWisher Story({.turn = 10,
                       .mark = Consts::ItemState_Task,
                       .needs = [](const std::string& thing,
                                   const std::string& board) { return NeededBy(OpenTasksOn(board), thing); },
                       .purpose = TaskWaitingFor});

}  // namespace

void GoToBoard(const std::string& board) {
  MergeLevelManager& boards = MergeLevelManager::Instance();
  // `CurrentMapData` can be null, so it is tested before its name is read.
  if (boards.CurrentMapData && boards.CurrentMapData->LevelName == board) return;
  boards.ShowMergePanelByLevelType(board);
}

void GoToBoardOf(const TaskItem& task) { GoToBoard(task.levelName); }

void GoToTown() {
  if (const Ref<MergeController> board = *MergeController::CurrentController) board->HideMergeUI();
}

}  // namespace tansy
