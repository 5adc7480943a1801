/*
 * Turns table rows into the starting layouts of the boards. `Init` goes through the table names,
 * lets `LoadBaseData` add one cell per row, with its item if there is one, and stores each
 * finished layout by name. The level manager is initialized last, when all layouts are in place.
 */
#include "game/board/record/MapDefinition.h"

#include "base/Format.h"
#include "base/Log.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/shell/tables/TableReader.h"

namespace tansy {

const std::vector<std::string> MapDefinition::mapName = {MergeLevelManager::MapName_Main};

void MapDefinition::LoadBaseData(const TableRow& row) {
  struct Cell {
    // Optional, because 0 is a possible coordinate and must differ from a cell that couldn't be
    // read.
    std::optional<int32_t> id, x, y;
    std::string item;
    bool isLocked = false;
    bool isBoxed = false;
    int32_t limit = 0;
  };
  static const auto number = +[](const TableCell& cell, std::optional<int32_t>& place) {
    if (int32_t read = 0; cell.Read(read)) place = read;
  };
  static const TableColumns<Cell> columns = {
      {"Id", &Cell::id, number},
      {"PositionX", &Cell::x, number},
      {"PositionY", &Cell::y, number},
      {"Prefab", &Cell::item},
      {"Lock", &Cell::isLocked, Cells::Cross},
      {"InBox", &Cell::isBoxed, Cells::Cross},
      {"Limit", &Cell::limit},
  };
  Cell read;
  ReadRow(read, LevelName, row, columns);
  // The id only has to be readable; it isn't stored. A row without it or without a coordinate adds
  // nothing.
  if (!read.id || !read.x || !read.y) return;
  const Osprey::IntVector2 place{*read.x, *read.y};
  // The first row for a position wins, and the item of a later one is dropped with it.
  if (gridDataDict.Has(place)) {
    Log::Warning(Format("{0} has two rows for the cell ({1}, {2})", LevelName, place.x, place.y));
    return;
  }
  // Added before the item is looked at, so a cell exists even if its item is empty or unknown.
  gridDataDict.Add(place, MergeGridData(place));
  if (read.item.empty()) return;
  const auto item = MergeItemData::Create(read.item, place);
  if (!item) {
    Log::Error("MergeObjectConfig表中没找到prefabName！" + read.item + " (" + LevelName + ", row " + row.id +
               ": MergeObjectConfig has no such item; the cell stays empty)");
    return;
  }
  item->IsLocked = read.isLocked;
  item->IsInBox = read.isBoxed;
  item->OpenBoxLimit = read.limit;
  itemDataDict.Add(place, item);
}

void MapDefinition::Init() {
  TotalDefinitionsDict->Clear();
  for (const std::string& name : mapName) {
    const std::vector<TableRow> rows = RowsOf(name, TableForm::Sheet);
    // Skips a layout whose table is missing or empty, so that no board is created for it.
    if (rows.empty()) continue;
    MapDefinition layout;
    layout.LevelName = name;
    layout.LevelType =
        name == MergeLevelManager::MapName_Main ? MergeLevelType::mainLine : MergeLevelType::none;
    for (const TableRow& row : rows) layout.LoadBaseData(row);
    TotalDefinitionsDict->Set(name, std::move(layout));
  }
  MergeLevelManager::Instance().InitManager();
}

}  // namespace tansy
