/*
 * Spreads each row of a table over three lists of settings, all keyed by the name of the map.
 */
#include "game/map/areas/MapConfig.h"

#include "game/shell/tables/TableReader.h"

namespace tansy {

void MapConfig::Init() {
  // Needed only during loading: `ReadTable` fills it through the column bindings below, and the
  // loop copies its values out.
  struct Row {
    std::string map, racing, hidden, animals;
  };
  static const TableColumns<Row> columns = {
      {"MapType", &Row::map},
      {"CarRacingMapPos", &Row::racing},
      {"CarRacingHideMapGO", &Row::hidden},
      {"BonusLevelMapAnimalArea", &Row::animals},
  };
  *this = {};
  for (const Row& row : ReadTable("MapConfig", columns, TableForm::FirstSheet)) {
    CarRacingMapPos.Set(row.map, row.racing);
    CarRacingHideMapGO.Set(row.map, row.hidden);
    BonusLevelMapAnimalArea.Set(row.map, row.animals);
  }
}

}  // namespace tansy
