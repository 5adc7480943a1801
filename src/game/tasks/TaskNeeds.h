#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "game/shell/rewards/MergeRewardItem.h"

namespace tansy {

struct TaskItem;

/// A thing that a task needs, and how many of it the player has.
struct TaskNeed {
  /// Name of the template that shows the needed item.
  std::string icon;
  int32_t owned = 0;
  int32_t needed = 0;

  bool IsMet() const { return owned >= needed; }
  /// Returns the owned and the needed number as a text such as "1/2".
  std::string CountText() const;
};

/// How many of a task's needs are met: none, some or all. A need is met if the player has enough of the
/// thing. A task that needs nothing is `Ready`.
enum class TaskProgress { NotStarted, Started, Ready };

/// How many needed things a row of a task list has space for.
constexpr size_t MostShownNeeds = 2;

/// Returns an entry for each of the needed items, with the number that the player has on the board `board`.
/// Items in the board's bags, which store items outside its cells, count as well.
std::vector<TaskNeed> NeedsOf(const std::vector<MergeRewardItem>& items, const std::string& board);
/// Returns what the task needs, with the number of each thing that the player has on the board to which the
/// task belongs.
std::vector<TaskNeed> NeedsOf(const TaskItem& task);
/// Returns the first `MostShownNeeds` needs of the task. A row of a task list shows only these. If they are
/// met, the row offers to complete the task.
std::vector<TaskNeed> ShownNeedsOf(const TaskItem& task);
TaskProgress ProgressOf(const std::vector<TaskNeed>& needs);

/// Whether the player has the coins and the items that the task needs. Only items on the main board and in
/// its bags count.
bool CanComplete(const TaskItem& task);
/// Whether the very first task of the story is open and the player has everything for it. New players are led
/// to this task.
bool CanCompleteFirst();
/// Whether the player has everything for at least one open task of the story.
bool CanCompleteAny();
/// Returns how many of the item `thing` all the tasks together need.
template <class Tasks>
int32_t NeededBy(const Tasks& tasks, const std::string& thing) {
  int32_t count = 0;
  for (const auto& task : tasks)
    for (const MergeRewardItem& need : task->needItemList())
      if (need.name == thing) count += need.num;
  return count;
}

/// Opens the board, unless it is already open. A panel that calls this has to close itself afterwards, since
/// it would cover the board.
void GoToBoard(const std::string& board);
void GoToBoardOf(const TaskItem& task);
/// Closes the open board, if there is one, so that the town is visible.
void GoToTown();

}  // namespace tansy
