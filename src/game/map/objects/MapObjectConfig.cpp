#include "game/map/objects/MapObjectConfig.h"

#include "game/shell/tables/TableReader.h"

namespace tansy {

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
