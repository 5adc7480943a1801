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

/// The layout of a board: its cells and the items that it starts with.
class MapDefinition {
 public:
  std::string LevelName;
  MergeLevelType LevelType = MergeLevelType::none;
  OrderedMap<Osprey::IntVector2, MergeGridData> gridDataDict;
  OrderedMap<Osprey::IntVector2, std::shared_ptr<MergeItemData>> itemDataDict;

  /// Unused by this game.
  bool IsMainLevel() const { return LevelType == MergeLevelType::mainLine; }

  /// Reads one cell and the item that it starts with.
  void LoadBaseData(const TableRow& row);
  /// Reads the layouts, then creates the boards from them.
  static void Init();

  /// Names of the tables that contain layouts.
  static const std::vector<std::string> mapName;
  static inline RunState<OrderedMap<std::string, MapDefinition>> TotalDefinitionsDict;
};

}  // namespace tansy
