/*
 * Loads the table of map areas and tells from the player's finished tasks whether an area is open
 * or finished. `Init` reads, sorts and numbers the rows, hands them to `itemDic`, and builds the
 * other lists from its shared entries. Until it has run, those lists are empty.
 */
#include "game/map/areas/AreaConfig.h"

#include <algorithm>

#include "base/Format.h"
#include "base/Json.h"
#include "base/Utf.h"
#include "game/board/rewards/RewardCells.h"
#include "game/story/user/UserModel.h"

namespace tansy {

namespace {

/// Reads rewards from a list of texts such as "coins,50" (item, count). Skips texts that can't be parsed.
void ReadRewards(const TableCell& cell, std::vector<MergeRewardItem>& rewards) {
  for (const CustomJSONObject& text : cell.Value())
    if (auto reward = MergeRewardItem::Parse(text.s())) rewards.push_back(std::move(*reward));
}

// An empty cell must leave the list empty, because `IsActive` takes an empty list to mean open
// from the start.
void ReadActive(const TableCell& cell, std::vector<std::string>& tasks) {
  if (!cell.Text().empty()) tasks = cell.Split(',');
}

}  // namespace

// One finished task is enough: "A,B" opens the area after A or B. The marker is checked first, so
// it keeps the area closed whatever tasks are finished.
bool AreaItem::IsActive(UserModel& user) const {
  // "PendingEditing" in place of a task marks an area that isn't ready for players yet.
  if (std::find(activeTask.begin(), activeTask.end(), "PendingEditing") != activeTask.end()) return false;
  // `any_of` is false for an empty list, hence the separate check.
  return activeTask.empty() || std::any_of(activeTask.begin(), activeTask.end(),
                                           [&](const std::string& task) { return user.IsFinished(task); });
}

// An area without finish tasks counts as finished, since `all_of` is true for an empty list.
bool AreaItem::IsFinished(UserModel& user) const {
  return std::all_of(finishTasks.begin(), finishTasks.end(),
                     [&](const std::string& task) { return user.IsFinished(task); });
}

std::string AreaItem::GetJsonData() const {
  const auto list = [](const std::vector<std::string>& ids) { return Json::List(ids.begin(), ids.end()); };
  return Json(Json::Object{{"order", order},
                           {"active", list(activeTask)},
                           {"finish", list(finishTasks)},
                           {"charactorInfo", list(charactors)},
                           {"mapType", MapType}})
      .Text();
}

std::string AreaItem::ToString() const {
  return Format(
      "[AreaItem] ToString id = {0}, activeTask = {1}, finishTasks.Count = {2}, order = {3}, listIndex = {4}",
      id, Join(activeTask, ","), finishTasks.size(), order, listIndex);
}

void AreaConfig::Init() {
  static const TableColumns<AreaItem> columns = {
      {"AreaId", &AreaItem::id},
      {"Reward", &AreaItem::ItemRewardList, ReadRewards},
      {"finish", &AreaItem::finishTasks, Cells::List},
      {"charactorInfo", &AreaItem::charactors, Cells::List},
      {"active", &AreaItem::activeTask, ReadActive},
      {"order", &AreaItem::order},
      {"mapType", &AreaItem::MapType},
      {"atlas", &AreaItem::showAtlas, Cells::True},
      {"Pic", &AreaItem::picName},
      {"K-Title", &AreaItem::key_Title},
      {"K-Text", &AreaItem::key_Desc},
      {"AreaTaskKey", &AreaItem::key_Desc_Task},
  };

  *this = {};
  std::vector<AreaItem> rows = ReadTable("AreaConfig", columns);
  // Rows with equal `order` keep their sequence in the table. The numbering must follow the sort
  // and precede `Fill`, which takes the rows over.
  std::stable_sort(rows.begin(), rows.end(),
                   [](const AreaItem& a, const AreaItem& b) { return a.order < b.order; });
  for (size_t i = 0; i < rows.size(); ++i) rows[i].listIndex = static_cast<int32_t>(i);
  itemDic.Fill("AreaConfig", std::move(rows), &AreaItem::id);
  for (const auto& [id, area] : itemDic) {
    items.push_back(area);
    mapDic[area->MapType].push_back(area);
    // Only the first area met for a map is added. If a map has areas with the orders 3 and 1, its
    // entrance is the one with 1. This relies on `itemDic` yielding the rows as they were filled
    // in.
    if (!mapEntrance.Has(area->MapType)) mapEntrance.Add(area->MapType, area);
  }
}

}  // namespace tansy
