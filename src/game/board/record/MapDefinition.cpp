#include "game/board/record/MapDefinition.h"

#include "base/Log.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/shell/tables/TableReader.h"

namespace tansy {

const std::vector<std::string> MapDefinition::mapName = {MergeLevelManager::MapName_Main};

void MapDefinition::Init() {
  struct Row {
    std::optional<int32_t> x, y;
    std::string item;
    bool isLocked = false;
    bool isBoxed = false;
    int32_t limit = 0;
  };
  static const auto number = +[](const TableCell& cell, std::optional<int32_t>& place) {
    if (int32_t read = 0; cell.Read(read)) place = read;
  };
  static const TableColumns<Row> columns = {
      {"PositionX", &Row::x, number},         {"PositionY", &Row::y, number},         {"Prefab", &Row::item},
      {"Lock", &Row::isLocked, Cells::Cross}, {"InBox", &Row::isBoxed, Cells::Cross}, {"Limit", &Row::limit},
  };

  TotalDefinitionsDict->Clear();
  for (const std::string& name : mapName) {
    MapDefinition layout;
    layout.LevelName = name;
    layout.LevelType =
        name == MergeLevelManager::MapName_Main ? MergeLevelType::mainLine : MergeLevelType::none;
    for (const Row& row : ReadTable(name, columns, TableForm::Sheet)) {
      if (!row.x || !row.y) continue;
      const Osprey::IntVector2 cell{*row.x, *row.y};
      layout.gridDataDict.Set(cell, {{}, cell});
      if (row.item.empty()) continue;
      const auto item = MergeItemData::Create(row.item, cell);
      if (!item) {
        Log::Error("MergeObjectConfig表中没找到prefabName！" + row.item);
        continue;
      }
      item->IsLocked = row.isLocked;
      item->IsInBox = row.isBoxed;
      item->OpenBoxLimit = row.limit;
      layout.itemDataDict.Set(cell, item);
    }
    TotalDefinitionsDict->Set(name, std::move(layout));
  }
  MergeLevelManager::Instance().InitManager();
}

}  // namespace tansy
