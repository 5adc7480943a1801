/*
 * Loads the table into two maps from place ids to object ids, one for the chosen decoration and
 * one for previews.
 */
#include "game/map/decorations/DressGroupDefinition.h"

#include "game/shell/tables/TableReader.h"

namespace tansy {

void DressGroupDefinition::Init() {
  struct Row {
    std::string indicator;
    std::vector<std::string> objects, preview;
  };
  static const TableColumns<Row> columns = {
      {"IndicatorID", &Row::indicator},
      {"Objects", &Row::objects, Cells::Texts},
      {"PreviewObjects", &Row::preview, Cells::Texts},
  };

  // Emptied first, so that places no longer in the table don't survive another `Init`.
  DressObjsDict->Clear();
  PreDressObjsDict->Clear();
  for (const Row& row : ReadTable("DressupGroup", columns)) {
    if (row.indicator.empty()) continue;
    DressObjsDict->Set(row.indicator, row.objects);
    PreDressObjsDict->Set(row.indicator, row.preview);
  }
}

}  // namespace tansy
