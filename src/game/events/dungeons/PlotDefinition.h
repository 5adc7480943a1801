#pragma once

#include <string>
#include <vector>

#include "base/OrderedMap.h"
#include "base/RunState.h"

namespace tansy {

/// A snippet of story that an item of a side board unlocks, as the table "MergeDungeonDrama"
/// has it. No side board ships, so nothing reads the table at the start.
struct PlotDefinition {
  std::string dungeonType;
  std::string plotId;
  /// The terms of what the panel shows.
  std::string plotTitle;
  std::string plotName;
  std::string plotDesc;
  std::string unlockPrefab;
  std::string pic;

  static void Init();

  /// In the order of the table: all of them, and those of each side board.
  static inline RunState<std::vector<PlotDefinition>> plotList;
  static inline RunState<OrderedMap<std::string, std::vector<PlotDefinition>>> plotDefinitionDic;
};

}  // namespace tansy
