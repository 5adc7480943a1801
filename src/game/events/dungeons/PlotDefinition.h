#pragma once

#include <string>
#include <vector>

#include "base/OrderedMap.h"
#include "base/RunState.h"

namespace tansy {

/// A part of the story that an item of a side board unlocks.
struct PlotDefinition {
  std::string dungeonType;
  std::string plotId;
  // The keys of the texts in `UIPanel_Plot`: its title, and the part's name and description.
  std::string plotTitle;
  std::string plotName;
  std::string plotDesc;
  std::string unlockPrefab;
  std::string pic;

  /// Reads the table "MergeDungeonDrama", which doesn't ship. Unused by this game.
  static void Init();

  /// All parts of the story, in the order of the table.
  static inline RunState<std::vector<PlotDefinition>> plotList;
  /// The parts of the story by the name of their side board, in the order of the table.
  static inline RunState<OrderedMap<std::string, std::vector<PlotDefinition>>> plotDefinitionDic;
};

}  // namespace tansy
