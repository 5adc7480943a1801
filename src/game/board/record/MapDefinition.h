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

/// The shape of a board and the items that it starts with.
class MapDefinition {
 public:
  std::string LevelName;
  MergeLevelType LevelType = MergeLevelType::none;
  OrderedMap<Osprey::IntVector2, MergeGridData> gridDataDict;
  OrderedMap<Osprey::IntVector2, std::shared_ptr<MergeItemData>> itemDataDict;

  bool IsMainLevel() const { return LevelType == MergeLevelType::mainLine; }

  /// One cell, with the item that stands there at the start.
  void LoadBaseData(const TableRow& row);
  /// Reads the layouts, then has the boards made from them.
  static void Init();

  /// The tables of the layouts.
  static const std::vector<std::string> mapName;
  static inline RunState<OrderedMap<std::string, MapDefinition>> TotalDefinitionsDict;
};

}  // namespace tansy
