#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "base/EnumNames.h"
#include "base/OrderedMap.h"
#include "base/RunState.h"
#include "game/shell/rewards/MergeRewardItem.h"
#include "game/shell/tables/RowsById.h"

namespace tansy {

/// Whether a task opens when all tasks of its `activeTaskArr` are finished, or when any of them is.
enum class ActiveType : int32_t { And, Or };
ENUM_NAMES(ActiveType, And, Or)

/// A task of the story, with its cost, its rewards and its place on the map.
struct TaskItem {
  TaskItem() = default;
  explicit TaskItem(std::string itsId) : id(std::move(itsId)) {}

  std::string id;
  /// Ids of the tasks that have to be finished first. `activeType` tells whether all of them are needed.
  std::vector<std::string> activeTaskArr;
  ActiveType activeType = ActiveType::And;
  /// Whether the task builds something in the town. If so, a cut scene shows it.
  bool isBuild = true;
  std::string icon;
  std::string sBuildCutsceneId;
  std::string eBuildCutsceneId;
  std::string groupHead;
  int32_t groupIndex = -1;
  std::string buildIcon;
  /// Name of the board where the player makes the items that the task needs.
  std::string levelName;
  std::string areaId;
  std::vector<std::string> UnLockCharactors;
  std::vector<std::string> UnlockFunFacts;
  int32_t needCoins = 0;
  std::string needItems;
  std::string rewardItems;
  MergeRewardItem reward_exp;
  MergeRewardItem reward_item;
  std::string task_day;
  int32_t task_dayIndex = 0;
  /// Id of the `MapIndicatorObject` that marks the task's place on the map. Not the id of a `MapPoint`.
  std::string mapPoint;
  std::string taskDescribe;

  std::vector<MergeRewardItem> needItemList() const;
  std::vector<MergeRewardItem> rewardItemList() const;
  /// Returns the name of the cut scene that plays when the player finishes the task. It shows what the task
  /// builds. Empty if the task builds nothing.
  std::string GetStartBuildCutsceneIdPath() const { return isBuild ? sBuildCutsceneId : ""; }
  /// Returns the path of the cut scene that plays when the player taps a building under construction.
  /// Unused by this game.
  std::string GetEndBuildCutsceneIdPath() const;
};

/// The table of the story tasks.
class TaskConfig {
 public:
  static TaskConfig& Current() { return *current_; }

  using TaskRef = std::shared_ptr<const TaskItem>;
  /// All tasks, in the order of the table.
  RowsById<TaskItem> items;
  /// The tasks of each day of the story, such as "Day2", by their position within the day.
  OrderedMap<std::string, OrderedMap<int32_t, TaskRef>> items_SortByDayIndex;
  /// The ids of the tasks in each area.
  OrderedMap<std::string, std::vector<std::string>> tasksOfOneMapDic;
  /// The tasks that can open when a certain task is finished, by the id of the finished task.
  OrderedMap<std::string, std::vector<std::string>> effectItems;
  /// Id of the task that `UIPanel_MainLineTaskTip` showed last. Updated after the cut scene of each finished
  /// task, to check whether the task has opened a new area.
  std::string nowTaskId;

  void Init();
  /// Returns nullptr for an unknown id.
  TaskRef GetItem(const std::string& id) const { return items.Get(id); }
  /// Returns the ids of the tasks that can open when this task is finished.
  std::vector<std::string> GetEffectItems(const std::string& id) const;

  // Groups of tasks. The table of this game defines no groups, so these functions find nothing.
  std::vector<std::string> GetGroups(const std::string& /*groupHead*/) const { return {}; }
  bool IsInGroup(const std::string& id) const;
  bool IsGroupFirst(const std::string& id) const;
  bool IsGroupLast(const std::string& /*id*/) const { return false; }

 private:
  static inline RunState<TaskConfig> current_;
};

}  // namespace tansy
