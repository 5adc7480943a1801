#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

namespace tansy {

struct MergeRewardItem;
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
/// How many of a thing the open tasks of the story wait for on the board.
int32_t NeededForStory(const std::string& thing, const std::string& board);
/// The first open task of the story that needs the thing; none without one.
std::shared_ptr<const TaskItem> TaskWaitingFor(const std::string& thing);

/// Leads to the board, or to that of the task. When it lies below the panel already, it is enough to
/// close the panel.
void GoToBoard(const std::string& board);
void GoToBoardOf(const TaskItem& task);
/// Leaves the open board, if there is one, for the town.
void GoToTown();

}  // namespace tansy
