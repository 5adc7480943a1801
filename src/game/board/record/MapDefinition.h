#pragma once

#include <memory>
#include <string>
#include <vector>

#include "base/OrderedMap.h"
#include "base/RunState.h"
#include "game/board/items/MergeItemTypes.h"
#include "game/board/record/MergeGridData.h"
#include "game/board/record/MergeItemData.h"

namespace tansy {

struct TableRow;

/// The layout of a board, read from a table: its cells, and the items that are on them when the player
/// starts.
class MapDefinition {
 public:
  std::string LevelName;
  MergeLevelType LevelType = MergeLevelType::none;
  OrderedMap<Osprey::IntVector2, MergeGridData> gridDataDict;
  OrderedMap<Osprey::IntVector2, std::shared_ptr<MergeItemData>> itemDataDict;

  /// Unused by this game.
  bool IsMainLevel() const { return LevelType == MergeLevelType::mainLine; }

  /// Reads one cell of the board, and the item that is on it at the start, from a row of the table.
  void LoadBaseData(const TableRow& row);
  /// Reads the layouts of all boards from their tables, then creates the boards.
  static void Init();

  /// Names of the tables that contain the layouts of the boards.
  static const std::vector<std::string> mapName;
  static inline RunState<OrderedMap<std::string, MapDefinition>> TotalDefinitionsDict;
};

}  // namespace tansy
