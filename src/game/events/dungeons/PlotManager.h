#pragma once

#include <string>
#include <vector>

#include "game/events/dungeons/PlotDefinition.h"
#include "toolkit/utils/Singleton.h"

namespace tansy {

/// The parts of the story that the player has unlocked on the side boards, in the order in which they were
/// unlocked.
class PlotManager : public Singleton<PlotManager> {
 public:
  std::vector<std::string> plotList;

  void LoadData();
  void SaveData();
  /// Unlocks the parts of the side board's story that belong to the item, and shows them. Unused by this
  /// game.
  void TryAddPlotId(const std::string& dungeonType, const std::string& itemName);
  /// Returns the unlocked parts of a side board's story, in the order in which they were unlocked.
  std::vector<PlotDefinition> TryGetPlotDataByDungeonType(const std::string& dungeonType) const;
};

}  // namespace tansy
