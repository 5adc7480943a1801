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
  /// Name of the template that shows the thing.
  std::string icon;
  int32_t owned = 0;
  int32_t needed = 0;

  bool IsMet() const { return owned >= needed; }
  /// Returns a text such as "1/2".
  std::string CountText() const;
};

/// Whether none, some or all of a task's needs are met. A task that needs nothing is `Ready`.
enum class TaskProgress { NotStarted, Started, Ready };

/// Number of needs that the rows of a list have room for.
constexpr size_t MostShownNeeds = 2;

/// Returns the needs with the number of each thing on the board and in its bags.
std::vector<TaskNeed> NeedsOf(const std::vector<MergeRewardItem>& items, const std::string& board);
/// Returns the needs of the task, counted on the task's own board.
std::vector<TaskNeed> NeedsOf(const TaskItem& task);
/// Returns only the needs that a row of a list has room for. Lists ignore the others.
std::vector<TaskNeed> ShownNeedsOf(const TaskItem& task);
TaskProgress ProgressOf(const std::vector<TaskNeed>& needs);

/// Whether the player has the coins for the task, and its things on the main board or in the board's bags.
bool CanComplete(const TaskItem& task);
/// Whether the very first task is open and can be completed. New players are led to it.
bool CanCompleteFirst();
/// Whether any open task can be completed.
bool CanCompleteAny();
/// Returns the number of these things that all the tasks together need.
template <class Tasks>
int32_t NeededBy(const Tasks& tasks, const std::string& thing) {
  int32_t count = 0;
  for (const auto& task : tasks)
    for (const MergeRewardItem& need : task->needItemList())
      if (need.name == thing) count += need.num;
  return count;
}

/// Opens the board, unless it is already open. Panels that call this have to close themselves afterwards,
/// since they may cover the board.
void GoToBoard(const std::string& board);
void GoToBoardOf(const TaskItem& task);
/// Closes the open board, if there is one, so that the town is visible.
void GoToTown();

}  // namespace tansy
