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

/// Whether a task waits for all the tasks before it or for one of them.
enum class ActiveType : int32_t { And, Or };
ENUM_NAMES(ActiveType, And, Or)

/// One story task: what it needs, what it brings and where on the map it stands.
struct TaskItem {
  TaskItem() = default;
  explicit TaskItem(std::string itsId) : id(std::move(itsId)) {}

  std::string id;
  /// The tasks that come first.
  std::vector<std::string> activeTaskArr;
  ActiveType activeType = ActiveType::And;
  /// Something is built, which a cut scene shows.
  bool isBuild = true;
  std::string icon;
  std::string sBuildCutsceneId;
  std::string eBuildCutsceneId;
  std::string groupHead;
  int32_t groupIndex = -1;
  std::string buildIcon;
  /// The board that its items come from.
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
  std::string mapPoint;
  std::string taskDescribe;

  std::vector<MergeRewardItem> needItemList() const;
  std::vector<MergeRewardItem> rewardItemList() const;
  /// Empty for a task that builds nothing.
  std::string GetStartBuildCutsceneIdPath() const { return isBuild ? sBuildCutsceneId : ""; }
  std::string GetEndBuildCutsceneIdPath() const;
};

/// The table of the story tasks.
class TaskConfig {
 public:
  static TaskConfig& Current() { return *current_; }

  using TaskRef = std::shared_ptr<const TaskItem>;
  /// In the order of the table.
  RowsById<TaskItem> items;
  /// By day and place in the day.
  OrderedMap<std::string, OrderedMap<int32_t, TaskRef>> items_SortByDayIndex;
  /// The ids of an area's tasks.
  OrderedMap<std::string, std::vector<std::string>> tasksOfOneMapDic;
  /// The ids of the tasks that wait for a task.
  OrderedMap<std::string, std::vector<std::string>> effectItems;
  /// The task whose scene the story showed last.
  std::string nowTaskId;

  void Init();
  /// None for an unknown id.
  TaskRef GetItem(const std::string& id) const { return items.Get(id); }
  /// Empty when no task waits for it.
  std::vector<std::string> GetEffectItems(const std::string& id) const;

  /// Tasks in groups. The table has none.
  std::vector<std::string> GetGroups(const std::string& /*groupHead*/) const { return {}; }
  bool IsInGroup(const std::string& id) const;
  bool IsGroupFirst(const std::string& id) const;
  bool IsGroupLast(const std::string& /*id*/) const { return false; }

 private:
  static inline RunState<TaskConfig> current_;
};

}  // namespace tansy
