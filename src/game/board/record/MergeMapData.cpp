#include "game/board/record/MergeMapData.h"

#include <algorithm>

#include "base/Log.h"
#include "engine/core/Node.h"
#include "game/board/items/MergeItemDefinition.h"
#include "game/board/record/MapDefinition.h"
#include "game/board/view/MergeItem.h"
#include "game/shell/assets/AssetSystem.h"
#include "sdk/foundation/core/EventManager.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "sdk/foundation/core/SavedRecord.h"
#include "toolkit/json/CustomJSON.h"

namespace tansy {

using Osprey::EventManager::EventManager;
using Osprey::SaveData::SavedRecord;
using Osprey::SaveData::SaveUtils;

namespace {

const std::string Cells = "LevelData_", Storage = "LevelStoreData_", Containers = "LevelContainerStoreData_",
                  Tools = "LevelToolsStoreData_", Bubbles = "LevelBubbleData_";

}  // namespace

std::optional<MergeMapData::ItemList> MergeMapData::Load(const std::string& part) {
  std::vector<CustomJSONObject>& unread = unread_[part];
  unread.clear();
  const std::string text = SaveUtils::GetString(part + LevelName);
  if (text.empty()) return {};
  const CustomJSONObject records = CustomJSON::Deserialize(text, true);
  if (!records.isList()) {
    SavedRecord::SetAside(part + LevelName, " it is no list of items");
    return {};
  }
  ItemList items;
  for (const CustomJSONObject& record : records) {
    if (ItemRef item = MergeItemData::JsonToData(record))
      items.push_back(std::move(item));
    else
      unread.push_back(record);
  }
  return items;
}

void MergeMapData::Save(const std::string& part, const ItemList& items, WhenEmpty whenEmpty) {
  // Without the table of items the board holds nothing of what the player has.
  if (MergeItemDefinition::TotalDefinitionsDict->Empty()) return;
  CustomJSONObject records = CustomJSONObject::CreateList();
  for (const ItemRef& item : items) records.Add(MergeItemData::DataToJson(*item));
  for (const CustomJSONObject& record : unread_[part]) records.Add(record);
  if (records.count() == 0 && whenEmpty == WhenEmpty::Delete)
    SaveUtils::DeleteKey(part + LevelName);
  else
    SaveUtils::SetString(part + LevelName, CustomJSON::Serialize(records, false));
}

MergeMapData::MergeMapData(const MapDefinition& layout)
    : LevelName(layout.LevelName),
      LevelType(layout.LevelType),
      gridDataDict(layout.gridDataDict),
      itemDataDict(layout.itemDataDict) {
  if (gridDataDict.Empty()) Log::Error("当前地图数据为空！");
}

void MergeMapData::LoadLevelData() {
  std::optional<ItemList> items = Load(Cells);
  if (!items) return;
  itemDataDict.Clear();
  for (const ItemRef& item : *items)
    if (!itemDataDict.Has(item->GridPos)) itemDataDict.Add(item->GridPos, item);
}
void MergeMapData::LoadLevelStorePackData() { storePackList = Load(Storage).value_or(ItemList()); }
void MergeMapData::LoadLevelContainerPackData() { containerPackList = Load(Containers).value_or(ItemList()); }
void MergeMapData::LoadLevelToolsPackData() { toolsPackList = Load(Tools).value_or(ItemList()); }
void MergeMapData::LoadBubbleData() { bubbleDataList = Load(Bubbles).value_or(ItemList()); }

void MergeMapData::SaveLevelData() {
  ItemList items;
  for (const auto& [cell, item] : itemDataDict) items.push_back(item);
  Save(Cells, items, WhenEmpty::Write);
}
void MergeMapData::SaveLevelStorePackData() { Save(Storage, storePackList); }
void MergeMapData::SaveLevelContainerPackData() { Save(Containers, containerPackList); }
void MergeMapData::SaveLevelToolsPackData() { Save(Tools, toolsPackList); }
void MergeMapData::SaveBubbleData() { Save(Bubbles, bubbleDataList); }

void MergeMapData::ChangeItemData(Osprey::IntVector2 cell, const ItemRef& itemData, bool refreshEvent) {
  if (!gridDataDict.Has(cell)) {
    Log::Error(Format("地图中没有当前格子!({0}, {1})", cell.x, cell.y));
    return;
  }
  if (itemData) {
    itemData->GridPos = cell;
    itemDataDict.Set(cell, itemData);
    EventManager::ExecuteEvent("MergeEvent_CreateItem", itemData);
  } else {
    itemDataDict.Remove(cell);
  }
  if (!refreshEvent) return;
  EventManager::ExecuteEvent("MergeEvent_MapDataChange");
  EventManager::ExecuteEvent("MapEvent_RefreshTaskNum");
}

bool MergeMapData::DeleteItemInMapOrBag(const std::string& templateName, Vec3& worldPos, bool unspwanItem,
                                        bool onlyToolBag) {
  worldPos = Vec3(0);
  if (!onlyToolBag)
    for (const auto& [cell, standing] : itemDataDict) {
      if (standing->PrefabName != templateName || !standing->IsFree()) continue;
      const ItemRef item = standing;
      if (item->ItemGO) worldPos = item->ItemGO->GetNode().Position();
      ChangeItemData(item->GridPos, nullptr, true);
      SaveLevelData();
      if (unspwanItem && item->ItemGO) AssetSystem::Instance().UnspawnMergeItem(item->ItemGO, false);
      return true;
    }
  const std::pair<ItemList*, void (MergeMapData::*)()> bags[] = {
      {&storePackList, &MergeMapData::SaveLevelStorePackData},
      {&containerPackList, &MergeMapData::SaveLevelContainerPackData},
      {&toolsPackList, &MergeMapData::SaveLevelToolsPackData},
  };
  for (const auto& [bag, save] : bags) {
    const auto item = std::find_if(bag->begin(), bag->end(),
                                   [&](const ItemRef& packed) { return packed->PrefabName == templateName; });
    if (item == bag->end()) continue;
    bag->erase(item);
    (this->*save)();
    return true;
  }
  return false;
}

int32_t MergeMapData::CountItems(const std::string& templateName) const {
  const auto isIt = [&](const ItemRef& item) { return item->PrefabName == templateName; };
  auto count = std::count_if(itemDataDict.begin(), itemDataDict.end(),
                             [&](const auto& entry) { return isIt(entry.second) && entry.second->IsFree(); });
  for (const ItemList* const bag : {&storePackList, &containerPackList, &toolsPackList})
    count += std::count_if(bag->begin(), bag->end(), isIt);
  return static_cast<int32_t>(count);
}

}  // namespace tansy
