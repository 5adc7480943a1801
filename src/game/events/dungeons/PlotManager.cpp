/*
 * Keeps the ids of the unlocked story parts and saves the whole list after each addition. New
 * parts are looked up in `PlotDefinition::plotDefinitionDic`, which has to be filled first, or
 * nothing is found. `LoadData` has to run before the first addition, because `SaveData` writes
 * only the ids that are in memory.
 */
#include "game/events/dungeons/PlotManager.h"

#include <algorithm>

#include "game/board/record/MergeLevelManager.h"
#include "game/events/dungeons/UIPanelData_Plot.h"
#include "game/shell/names/Consts.h"
#include "game/shell/panels/UISystem.h"
#include "sdk/foundation/core/SavedRecord.h"

namespace tansy {

using Osprey::SaveData::SavedRecord;

void PlotManager::LoadData() { SavedRecord::Load(Consts::SaveKey_PlotData, plotList); }
void PlotManager::SaveData() { SavedRecord::Save(Consts::SaveKey_PlotData, plotList); }

void PlotManager::TryAddPlotId(const std::string& dungeonType, const std::string& itemName) {
  if (dungeonType == MergeLevelManager::MapName_Main) return;
  const std::vector<PlotDefinition>* const plots = PlotDefinition::plotDefinitionDic->Find(dungeonType);
  if (!plots) return;
  // The loop runs over a copy, so it stays valid even if the definitions change while a panel
  // opens.
  for (const PlotDefinition& plot : std::vector<PlotDefinition>(*plots)) {
    // An id that is already in the list is skipped, so getting the same item again doesn't show
    // the panel again.
    if (plot.unlockPrefab != itemName ||
        std::find(plotList.begin(), plotList.end(), plot.plotId) != plotList.end())
      continue;
    plotList.push_back(plot.plotId);
    SaveData();
    UISystem::Instance().ShowUI(std::make_shared<UIPanelData_Plot>(dungeonType));
  }
}

std::vector<PlotDefinition> PlotManager::TryGetPlotDataByDungeonType(const std::string& dungeonType) const {
  std::vector<PlotDefinition> unlocked;
  // The outer loop runs over the ids to get the order of unlocking. If the table lists the parts
  // 1, 2, 3 and the player unlocked 3 and then 1, the result is 3, 1. Ids that this side board
  // doesn't have add nothing.
  if (const std::vector<PlotDefinition>* const plots = PlotDefinition::plotDefinitionDic->Find(dungeonType))
    for (const std::string& id : plotList)
      std::copy_if(plots->begin(), plots->end(), std::back_inserter(unlocked),
                   [&](const PlotDefinition& plot) { return plot.plotId == id; });
  return unlocked;
}

}  // namespace tansy
