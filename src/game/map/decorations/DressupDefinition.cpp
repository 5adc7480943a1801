#include "game/map/decorations/DressupDefinition.h"

#include <optional>

#include "game/shell/tables/TableReader.h"

namespace tansy {

void DressupDefinition::Init() {
  struct Row {
    std::string indicator;
    std::optional<int32_t> skin;
    std::string icon;
    std::vector<std::string> points;
  };
  static const TableColumns<Row> columns = {
      {"IndicatorID", &Row::indicator},
      {"Skin",
       [](Row& row, const TableCell& cell) {
         if (int32_t skin = 0; cell.Read(skin)) row.skin = skin;
       }},
      {"Icon", &Row::icon},
      {"MapPointId", &Row::points, Cells::Texts},
  };

  DressupDict->Clear();
  for (const Row& row : ReadTable("DressupConfig", columns)) {
    if (row.indicator.empty()) continue;
    DressupDefinition& dress = (*DressupDict)[row.indicator];
    dress.mapPointIdList.insert(dress.mapPointIdList.end(), row.points.begin(), row.points.end());
    // A row without a look only adds to `mapPointIdList`. Its icon is skipped, since `iconList[i]` must
    // belong to the look `skinIndexList[i]`.
    if (!row.skin) continue;
    dress.skinIndexList.push_back(*row.skin);
    dress.iconList.push_back(row.icon);
  }
}

}  // namespace tansy
