/*
 * Reads the parts of the story into `plotList` and groups copies of them by side board in
 * `plotDefinitionDic`.
 */
#include "game/events/dungeons/PlotDefinition.h"

#include "game/shell/tables/TableReader.h"

namespace tansy {

void PlotDefinition::Init() {
  static const TableColumns<PlotDefinition> columns = {
      {"DungeonType", &PlotDefinition::dungeonType},
      {"ID", &PlotDefinition::plotId},
      {"Drama", &PlotDefinition::plotTitle},
      {"DramaTitle", &PlotDefinition::plotName},
      {"DramaDescribe", &PlotDefinition::plotDesc},
      {"UnlockPrefab", &PlotDefinition::unlockPrefab},
      {"Pic", &PlotDefinition::pic},
  };

  *plotList = ReadTable("MergeDungeonDrama", columns, TableForm::Sheet);
  // The loop below appends to the groups, so without this a second call would add each part twice.
  plotDefinitionDic->Clear();
  for (const PlotDefinition& plot : *plotList) (*plotDefinitionDic)[plot.dungeonType].push_back(plot);
}

}  // namespace tansy
