/*
 * Reads the table of map objects into rows found by id, and answers from a row whether its object
 * is visible and which template shows a look. Visibility depends only on the tasks that the user
 * has finished.
 */
#include "game/map/objects/MapObjectConfig.h"

#include <algorithm>

#include "base/Format.h"
#include "game/map/areas/AreaConfig.h"
#include "game/shell/assets/AssetSystem.h"
#include "game/shell/tables/TableReader.h"
#include "game/story/user/UserModel.h"

namespace tansy {

bool MapObjectItem::IsShow_New(UserModel& user) const {
  const auto isFinished = [&user](const std::string& task) { return user.IsFinished(task); };
  // If `hideAfterTask` is "a,b", finishing either one hides the object, and `showAfterTask` is not
  // looked at. With both lists empty, the object is visible from the start.
  if (!hideAfterTask.empty()) return std::ranges::none_of(hideAfterTask, isFinished);
  return showAfterTask.empty() || std::ranges::any_of(showAfterTask, isFinished);
}

std::string MapObjectItem::FinishedSkinPath(int32_t index) const {
  const std::string path = SkinPath(index);
  const std::string finished = path + "_fixed";
  // Looked up on each call, so callers always get a usable name even for looks without a finished
  // template.
  return AssetSystem::Instance().ContainsKey(finished) ? finished : path;
}

std::string MapObjectItem::SkinSkeletalPath(int32_t index) const {
  const auto area = AreaConfig::Current().GetItem(areaId);
  // An unknown area adds an empty name to the path.
  return "Other/Addon/environment/Areas/" + (area ? area->UnlockResourceName() : "") + "/" + SkinPath(index) +
         "_SkeletonData";
}

std::string MapObjectItem::ToString() const {
  return Format("[MapObjectItem] id = {0}, areaId = {1}, skinId = {2}, clickAnim = {3}, clickPointId = {4}",
                id, areaId, skinId, clickAnim, clickPointId);
}

std::vector<std::string> MapObjectConfig::GetItemKeys() const {
  std::vector<std::string> keys;
  for (const auto& [id, item] : items) keys.push_back(id);
  return keys;
}

void MapObjectConfig::Init() {
  using Item = MapObjectItem;
  // An empty cell leaves the list empty, which `IsShow_New` takes as "no condition".
  static const auto ids = +[](const TableCell& cell, std::vector<std::string>& tasks) {
    if (!cell.Text().empty()) tasks = cell.Split(',');
  };
  static const TableColumns<Item> columns = {
      {"ObjectId", &Item::id},
      {"active", &Item::activeTasks, ids},
      {"areaId", &Item::areaId},
      {"skinId", &Item::skinId},
      {"clickAnim", &Item::clickAnim},
      {"clickPoint", &Item::clickPointId},
      {"showAfter", &Item::showAfterTask, ids},
      {"hideAfter", &Item::hideAfterTask, ids},
  };

  items.Fill("ObjectConfig", ReadTable("ObjectConfig", columns), &Item::id);
}

}  // namespace tansy
