#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "game/shell/rewards/MergeRewardItem.h"

namespace tansy {

struct TaskItem;

/// One thing that a story task needs, and how many of it the player has.
struct TaskNeed {
  /// The template that shows it.
  std::string icon;
  int32_t owned = 0;
  int32_t needed = 0;

  bool IsMet() const { return owned >= needed; }
  /// "1/2"
  std::string CountText() const;
};

/// How far the player has come with what a task needs. One that needs nothing is ready.
enum class TaskProgress { NotStarted, Started, Ready };

/// What rows of tasks have room for.
constexpr size_t MostShownNeeds = 2;

/// The needs, counted on the board and in its bags.
std::vector<TaskNeed> NeedsOf(const std::vector<MergeRewardItem>& items, const std::string& board);
/// Those of the task, on its own board.
std::vector<TaskNeed> NeedsOf(const TaskItem& task);
/// Those of them that a row of a list shows; the others don't count there.
std::vector<TaskNeed> ShownNeedsOf(const TaskItem& task);
TaskProgress ProgressOf(const std::vector<TaskNeed>& needs);

/// Whether the town can have the task now: its coins are there, and its things on the main
/// board or in its bags.
bool CanComplete(const TaskItem& task);
/// The same for the very first one, which new players are led to, and for any that is open.
bool CanCompleteFirst();
bool CanCompleteAny();
/// How many of a thing these tasks wait for.
template <class Tasks>
int32_t NeededBy(const Tasks& tasks, const std::string& thing) {
  int32_t count = 0;
  for (const auto& task : tasks)
    for (const MergeRewardItem& need : task->needItemList())
      if (need.name == thing) count += need.num;
  return count;
}

/// Leads to the board, or to that of the task. When it lies below the panel already, it is enough to
/// close the panel.
void GoToBoard(const std::string& board);
void GoToBoardOf(const TaskItem& task);
/// Leaves the open board, if there is one, for the town.
void GoToTown();

}  // namespace tansy
