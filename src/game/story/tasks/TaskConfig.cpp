/*
 * Loads the story tasks from their table and builds the indexes by id, area, day and prerequisite.
 * `Init` reads each row into a `TaskItem`, fills in defaults, and then shares it as a constant
 * object between the indexes. The lookups at the end only read those indexes, so they find nothing
 * before `Init` has run.
 */
#include "game/story/tasks/TaskConfig.h"

#include "base/Numbers.h"
#include "base/Utf.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/board/rewards/RewardCells.h"

namespace tansy {

namespace {

// "and" assigns nothing: it relies on `Init` having set `And` beforehand for rows that have this
// cell. An empty cell means `Or`.
void ReadActiveType(const TableCell& cell, ActiveType& type) {
  const std::string text = cell.Text();
  if (text.empty() || text == "or")
    type = ActiveType::Or;
  else if (text != "and")
    cell.Reject("\"and\" or \"or\"");
}

void ReadIsBuild(const TableCell& cell, bool& isBuild) {
  // An empty cell keeps the default of `TaskItem`, which is true.
  if (!cell.Text().empty()) Cells::True(cell, isBuild);
}

/// Reads the day of the story to which a task belongs, and the task's position in it: "Day2_3" is the third
/// task of "Day2".
void ReadDay(TaskItem& task, const TableCell& cell) {
  const std::vector<std::string> parts = cell.Split('_');
  // The day is set only if the position is a number too. For "Day2" or "Day2_x" it stays empty,
  // and `Init` then leaves the task out of the index by day.
  if (parts.size() > 1 && !parts[0].empty() && TryParseInt32(parts[1], task.task_dayIndex))
    task.task_day = parts[0];
}

}  // namespace

std::vector<MergeRewardItem> TaskItem::needItemList() const { return MergeRewardItem::ParseList(needItems); }

std::vector<MergeRewardItem> TaskItem::rewardItemList() const {
  std::vector<MergeRewardItem> rewards = MergeRewardItem::ParseList(rewardItems);
  // These two follow the rewards from the text, and are left out if the row doesn't set a valid
  // one.
  for (const MergeRewardItem& reward : {reward_exp, reward_item})
    if (reward.IsValidReward()) rewards.push_back(reward);
  return rewards;
}

std::string TaskItem::GetEndBuildCutsceneIdPath() const {
  return Format("Other/Addon/Cutscence/{0}/{1}.prefab", areaId, eBuildCutsceneId);
}

// Starts by replacing the whole object, so a second call doesn't list tasks twice. This also
// clears `nowTaskId`.
void TaskConfig::Init() {
  // "day_index" names no member because its cell fills two fields; its reader gets the whole task.
  static const TableColumns<TaskItem> columns = {
      {"sBuildCSID", &TaskItem::id},
      {"icon", &TaskItem::icon},
      {"eBuildCSID", &TaskItem::eBuildCutsceneId},
      {"active", &TaskItem::activeTaskArr, Cells::List},
      {"activeType", &TaskItem::activeType, ReadActiveType},
      {"dungeonType", &TaskItem::levelName},
      {"isBuild", &TaskItem::isBuild, ReadIsBuild},
      {"buildIcon", &TaskItem::buildIcon},
      {"areaId", &TaskItem::areaId},
      {"unLockCharactor", &TaskItem::UnLockCharactors, Cells::List},
      {"unLockFunFact", &TaskItem::UnlockFunFacts, Cells::List},
      {"need_coins", &TaskItem::needCoins},
      {"need_items", &TaskItem::needItems, Cells::RewardText},
      {"day_index", ReadDay},
      {"Reward", &TaskItem::rewardItems, Cells::RewardText},
      {"reward_exp", &TaskItem::reward_exp, Cells::Reward},
      {"reward_item", &TaskItem::reward_item, Cells::Reward},
      {"MapPoint", &TaskItem::mapPoint},
      {"TaskDescribe", &TaskItem::taskDescribe},
  };

  *this = {};
  for (const TableRow& row : RowsOf("TaskConfig")) {
    TaskItem read;
    // If the cell `activeType` is missing, one finished task of `activeTaskArr` is enough to open the task.
    read.activeType = row.cells["activeType"] ? ActiveType::And : ActiveType::Or;
    ReadRow(read, "TaskConfig", row, columns);
    // The first row with an id wins. The test comes before any index is touched, so an ignored row
    // leaves no trace in them.
    if (read.id.empty() || items.Has(read.id)) {
      Log::Warning("TaskConfig, row " + row.id +
                   ": \"sBuildCSID\" is missing or names an earlier task; the row is ignored");
      continue;
    }
    read.sBuildCutsceneId = read.id;
    if (read.levelName.empty()) read.levelName = MergeLevelManager::MapName_Main;
    // In "Area1", the icon "house" becomes "Area1/house", while "Common/house" stays as it is.
    if (!read.icon.starts_with("Common/")) read.icon = read.areaId + "/" + read.icon;

    // The task is constant from here on, so corrections to its fields belong above this line.
    // `read` has been moved from and must not be used again.
    const TaskRef task = std::make_shared<const TaskItem>(std::move(read));
    items.Add(task->id, task);
    tasksOfOneMapDic[task->areaId].push_back(task->id);
    // Turns the prerequisites around: if B waits for A, B is listed under A. This holds for `And`
    // as well, so a listed task may still be waiting for others.
    for (const std::string& before : task->activeTaskArr) effectItems[before].push_back(task->id);
    if (!task->task_day.empty()) items_SortByDayIndex[task->task_day].Set(task->task_dayIndex, task);
  }
  // Checked after the loop, because a task may wait for one further down the table. No list here
  // is empty, since each is created by adding an id.
  for (const auto& [before, waiting] : effectItems)
    if (!items.Has(before))
      Log::Warning("TaskConfig: \"" + waiting.front() + "\" waits for \"" + before + "\", which is no task");
}

std::vector<std::string> TaskConfig::GetEffectItems(const std::string& id) const {
  const std::vector<std::string>* const ids = effectItems.Find(id);
  return ids ? *ids : std::vector<std::string>();
}

bool TaskConfig::IsInGroup(const std::string& id) const {
  const TaskRef task = GetItem(id);
  return task && task->groupIndex != -1;
}
bool TaskConfig::IsGroupFirst(const std::string& id) const {
  // `IsInGroup` is false for an unknown id, so the task exists when its index is read.
  return IsInGroup(id) && GetItem(id)->groupIndex == 0;
}

}  // namespace tansy
