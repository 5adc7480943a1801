#include "game/map/points/MapPointConfig.h"

#include "game/shell/tables/TableReader.h"

namespace tansy {

void MapPointConfig::Init() {
  using Item = MapPointItem;
  static const TableColumns<Item> columns = {
      {"MapPointId", &Item::id},
      {"active", &Item::activeTasks, Cells::Texts},
      {"cutscene_active", &Item::CutsceneIds_Active, Cells::Texts},
      {"cutscene_inactive", &Item::CutsceneIds_Inactive, Cells::Texts},
      {"sAction_active", &Item::sActions_Active, Cells::Texts},
      {"sAction_inactive", &Item::sActions_Inactive, Cells::Texts},
      {"mActions_active", &Item::mActions_Active, Cells::Texts},
      {"mActions_inactive", &Item::mActions_Inactive, Cells::Texts},
      {"mMaxCount_active", &Item::mMaxCount_Active},
      {"mMaxCount_inactive", &Item::mMaxCount_Inactive},
      {"areaId", &Item::areaId},
  };
  items.Fill("MapPointConfig", ReadTable("MapPointConfig", columns), &Item::id);
}

}  // namespace tansy
