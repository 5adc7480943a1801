#pragma once

#include <string>
#include <vector>

#include "game/events/dungeons/PlotDefinition.h"
#include "toolkit/utils/Singleton.h"

namespace tansy {

/// The snippets of story that the player has unlocked on the side boards, the first first.
class PlotManager : public Singleton<PlotManager> {
 public:
  std::vector<std::string> plotList;

  void LoadData();
  void SaveData();
  /// Unlocks what the item opens on that side board, and asks for the panel that shows it.
  void TryAddPlotId(const std::string& dungeonType, const std::string& itemName);
  /// The unlocked ones of a side board, in the order in which they were.
  std::vector<PlotDefinition> TryGetPlotDataByDungeonType(const std::string& dungeonType) const;
};

}  // namespace tansy
