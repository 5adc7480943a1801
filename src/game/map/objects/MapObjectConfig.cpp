#include "game/map/objects/MapObjectConfig.h"

#include <algorithm>

#include "game/shell/assets/AssetSystem.h"
#include "game/shell/tables/TableReader.h"
#include "game/story/user/UserModel.h"

namespace tansy {

bool MapObjectItem::IsShow_New(UserModel& user) const {
  const auto isFinished = [&user](const std::string& task) { return user.IsFinished(task); };
  if (!hideAfterTask.empty()) return std::ranges::none_of(hideAfterTask, isFinished);
  return showAfterTask.empty() || std::ranges::any_of(showAfterTask, isFinished);
}

std::string MapObjectItem::FinishedSkinPath(int32_t index) const {
  const std::string path = SkinPath(index);
  const std::string finished = path + "_fixed";
  return AssetSystem::Instance().ContainsKey(finished) ? finished : path;
}

void MapObjectConfig::Init() {
  using Item = MapObjectItem;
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
