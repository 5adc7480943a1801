/*
 * Loads the table of map points, draws random entries from its rows and answers whether a point is
 * unlocked. `Init` fills `items` and listens for task changes. `ItemIsActive` asks the player's
 * data once per point and keeps the answer in `_itemsIsActive` until a change empties it.
 */
#include "game/map/points/MapPointConfig.h"

#include "base/Random.h"
#include "game/shell/tables/TableReader.h"
#include "game/story/user/UserModel.h"
#include "toolkit/binding/ModelBinder.h"

namespace tansy {

namespace {

std::string OneOf(const std::vector<std::string>& names) {
  // The empty check comes first, since an empty list has no valid index.
  return names.empty() ? "" : names[static_cast<size_t>(Random::Index(names.size()))];
}

}  // namespace

std::string MapPointItem::GetRandomCutsceneId(bool active) const {
  return OneOf(active ? CutsceneIds_Active : CutsceneIds_Inactive);
}
std::string MapPointItem::GetRandomSAction(bool active) const {
  return OneOf(active ? sActions_Active : sActions_Inactive);
}
std::string MapPointItem::GetRandomMAction(bool active) const {
  return OneOf(active ? mActions_Active : mActions_Inactive);
}

bool MapPointConfig::ItemIsActive(const std::string& id, UserModel& user) {
  const ItemRef item = GetItem(id);
  // Unknown ids are answered before the cache is used, so they never get an entry there.
  if (!item) return false;
  const auto known = _itemsIsActive.find(id);
  if (known != _itemsIsActive.end()) return known->second;
  return _itemsIsActive[id] = user.IsActive(item->activeTasks);
}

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
  // The cached answers depend on the `activeTasks` of the rows, which are read anew below.
  _itemsIsActive.clear();
  const ModelBinder::PropChangedListener changed(this, &MapPointConfig::OnUserTaskChanged);
  // If `Init` runs again, unbinding first keeps the listener from being bound twice.
  ModelBinder::UnbindProp(ModelPropKey::UserTask, changed);
  ModelBinder::BindProp(ModelPropKey::UserTask, changed);
  items.Fill("MapPointConfig", ReadTable("MapPointConfig", columns), &Item::id);
}

}  // namespace tansy
