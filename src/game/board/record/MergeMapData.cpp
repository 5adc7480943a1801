/*
 * Keeps one board's items in memory and in the saved game. Each part of the board is a JSON list
 * under its own key, a prefix plus `LevelName`. Loading turns records into items and puts those
 * that can't become items into `unread_`; saving writes both back. The constructor takes the cells
 * from the layout first, because loaded items need cells to stand on. Later changes to cells and
 * lists go through `SaveSoon`, which lets one routine write the whole board at the end of the
 * frame. `CountItems` answers from a cache that these changes and each save reset.
 */
#include "game/board/record/MergeMapData.h"

#include <algorithm>
#include <utility>

#include "base/Log.h"
#include "engine/core/Engine.h"
#include "engine/core/Node.h"
#include "game/board/bags/StoreManager.h"
#include "game/board/items/MergeItemDefinition.h"
#include "game/board/record/BoardOnScreen.h"
#include "game/board/record/MapDefinition.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/names/Consts.h"
#include "game/shell/names/EventActionConsts.h"
#include "sdk/foundation/core/EventManager.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "sdk/foundation/core/SavedRecord.h"
#include "sdk/foundation/util/SceneAttachment.h"
#include "toolkit/json/CustomJSON.h"
#include "toolkit/utils/StringUtil.h"

namespace tansy {

using Osprey::EventManager::EventManager;
using Osprey::SaveData::SavedRecord;
using Osprey::SaveData::SaveUtils;

namespace {

// These prefixes have two uses: with `LevelName` appended they are the keys of the saved game, and
// alone they are the keys of `unread_`.
const std::string OnCells = Consts::SaveKey_LevelData_Prefix,
                  Storage = Consts::SaveKey_LevelStorePackData_Prefix,
                  Containers = Consts::SaveKey_LevelContainerPackData_Prefix,
                  Tools = Consts::SaveKey_LevelToolsPackData_Prefix,
                  Bubbles = Consts::SaveKey_LevelBubbleData_Prefix;

/// Reads a saved list of items, even if its text is damaged. Finds each record by its beginning, the item's
/// name, and skips the records that can't be read.
CustomJSONObject ReadOneByOne(std::string_view list) {
  constexpr std::string_view Begin = "{\"name\":";
  CustomJSONObject records = CustomJSONObject::CreateList();
  // Searches on from one character after the last beginning, not from the end of the record, so a
  // damaged record can't hide those behind it.
  for (size_t at = list.find(Begin); at != list.npos; at = list.find(Begin, at + 1))
    if (const auto record = StringUtil::DeserializeFromStringToZellJson(list.substr(at))) records.Add(record);
  return records;
}

}  // namespace

MergeMapData::MergeMapData(const MapDefinition& layout)
    : LevelName(layout.LevelName), LevelType(layout.LevelType) {
  ResetData(layout);
}

// Changes only the board in memory. The saved text stays as it is until the next save, and
// `unread_` is kept.
void MergeMapData::ResetData(const MapDefinition& layout) {
  LevelName = layout.LevelName;
  LevelType = layout.LevelType;
  gridDataDict = layout.gridDataDict;
  itemCounts_.reset();
  itemDataDict.Clear();
  // Copies the items of the layout, since the board's items change during the game, while the layout must
  // stay as it is.
  for (const auto& [cell, item] : layout.itemDataDict) itemDataDict.Add(cell, item->Clone());
  if (gridDataDict.Empty()) Log::Error("当前地图数据为空！ (the board " + LevelName + " has no cells)");
}

MergeMapData::ItemList MergeMapData::ReadItems(const std::string& part, const CustomJSONObject& records) {
  // Clears the records of an earlier read first. Otherwise reading the same part twice would save
  // its unreadable records twice.
  std::vector<CustomJSONObject>& unread = unread_[part];
  unread.clear();
  ItemList items;
  for (const CustomJSONObject& record : records) {
    if (ItemRef item = MergeItemData::JsonToData(record))
      items.push_back(std::move(item));
    else
      unread.push_back(record);
  }
  return items;
}

// The result tells "nothing usable" from "saved as empty". For the text of an empty list, both
// counts are 0, so the list is sound and an empty `ItemList` is returned, not nullopt.
// `LoadLevelData` relies on this to keep an emptied board empty.
std::optional<MergeMapData::ItemList> MergeMapData::Load(const std::string& part) {
  itemCounts_.reset();
  unread_[part].clear();
  const std::string text = SaveUtils::GetString(part + LevelName);
  if (text.empty()) return {};
  const CustomJSONObject saved = StringUtil::DeserializeFromStringToZellJson(text);
  const CustomJSONObject oneByOne = ReadOneByOne(text);
  // If the text is damaged, `saved` may lack records. In this case, uses the records that `ReadOneByOne` has
  // found.
  const bool isWhole = saved.isList() && saved.count() >= oneByOne.count();
  CustomJSONObject records = CustomJSONObject::CreateList();
  for (const CustomJSONObject& record : isWhole ? saved : oneByOne)
    if (record.isDict() && record["name"]) records.Add(record);
  // Also false if the filter above has dropped an entry: with 10 saved entries, one of them
  // without a name, `records` has 9 and the list isn't sound.
  const bool isSound = isWhole && records.count() == saved.count();
  if (!isSound) SavedRecord::SetAside(part + LevelName, " it is no whole list of items");
  ItemList items = ReadItems(part, records);
  // If a damaged list yields no item at all, reports nullopt, so that the cells keep the items of
  // the layout instead of becoming empty.
  if (!isSound && items.empty()) return {};
  return items;
}

CustomJSONObject MergeMapData::RecordsOf(const std::string& part, const ItemList& items) const {
  CustomJSONObject records = CustomJSONObject::CreateList();
  for (const ItemRef& item : items) records.Add(MergeItemData::DataToJson(*item));
  // Appends the unread records behind the items, so the next load tries to read them again.
  if (const auto* const unread = unread_.Find(part))
    for (const CustomJSONObject& record : *unread) records.Add(record);
  return records;
}

void MergeMapData::Save(const std::string& part, const ItemList& items) {
  itemCounts_.reset();
  // Saves nothing if the table of items is missing. A new board is then empty. If it were saved, it would
  // stay empty, even if the table exists again at the next start.
  if (MergeItemDefinition::TotalDefinitionsDict->Empty()) return;
  const CustomJSONObject records = RecordsOf(part, items);
  // An empty list of items on the cells has to be saved. If the key were missing, the board would count as
  // new and get the items of its layout at the next start.
  if (records.count() == 0 && part != OnCells)
    SaveUtils::DeleteKey(part + LevelName);
  else
    SaveUtils::SetString(part + LevelName, CustomJSON::Serialize(records, false));
}

// Works in two passes, so that a displaced item can't take a cell that belongs to an item later in
// the list. If A and B are both saved on (1,1) and C on (2,1), A and C keep their cells, and only
// then B gets the first free one.
void MergeMapData::PlaceItems(const ItemList& items) {
  itemDataDict.Clear();
  ItemList displaced;
  for (const ItemRef& item : items) {
    if (gridDataDict.Has(item->GridPos) && !itemDataDict.Has(item->GridPos))
      itemDataDict.Add(item->GridPos, item);
    else
      displaced.push_back(item);
  }
  for (const ItemRef& item : displaced) {
    const auto free =
        std::ranges::find_if(gridDataDict, [&](const auto& cell) { return !itemDataDict.Has(cell.first); });
    if (free == gridDataDict.end()) {
      // `ReadItems` clears this list, so it has to run before `PlaceItems`, as both callers do.
      // The record still has the old position, since `GridPos` is changed only once a free cell is
      // found.
      unread_[OnCells].push_back(MergeItemData::DataToJson(*item));
      continue;
    }
    item->GridPos = free->first;
    itemDataDict.Add(item->GridPos, item);
  }
}

MergeMapData::ItemList MergeMapData::ItemsOnCells() const {
  ItemList items;
  for (const auto& [cell, item] : itemDataDict) items.push_back(item);
  return items;
}

// If `Load` returns nullopt, the items that `ResetData` copied from the layout stay on the cells.
void MergeMapData::LoadLevelData() {
  if (const std::optional<ItemList> items = Load(OnCells)) PlaceItems(*items);
}
// For the bags and bubbles, nullopt simply means empty, because `Save` deletes their key when
// there is nothing to write.
void MergeMapData::LoadLevelStorePackData() { storePackList = Load(Storage).value_or(ItemList()); }
void MergeMapData::LoadLevelContainerPackData() { containerPackList = Load(Containers).value_or(ItemList()); }
void MergeMapData::LoadLevelToolsPackData() { toolsPackList = Load(Tools).value_or(ItemList()); }
void MergeMapData::LoadBubbleData() { bubbleDataList = Load(Bubbles).value_or(ItemList()); }

void MergeMapData::SaveLevelData() { Save(OnCells, ItemsOnCells()); }
void MergeMapData::SaveLevelStorePackData() { Save(Storage, storePackList); }
void MergeMapData::SaveLevelContainerPackData() { Save(Containers, containerPackList); }
void MergeMapData::SaveLevelToolsPackData() { Save(Tools, toolsPackList); }
void MergeMapData::SaveBubbleData() { Save(Bubbles, bubbleDataList); }

void MergeMapData::Save() {
  // Cancels a save that is still waiting for the end of the frame, since everything is written
  // now.
  isSavedSoon_ = false;
  SaveLevelData();
  SaveLevelStorePackData();
  SaveLevelContainerPackData();
  SaveLevelToolsPackData();
  SaveBubbleData();
}

void MergeMapData::SaveSoon() {
  // Resets the counts now and not at the end of the frame, since `CountItems` may be called before
  // then.
  itemCounts_.reset();
  // Saves immediately if the game is quitting, since this frame won't reach its end.
  if (Engine::IsQuitting()) return Save();
  // `std::exchange` returns the old flag, so only the first call before a save starts a routine.
  // `weak_from_this` requires that a `shared_ptr` owns the board; otherwise the routine finds no
  // board and saves nothing.
  if (!std::exchange(isSavedSoon_, true))
    Osprey::SceneAttachment::AttachRoutine(SaveAtEndOfFrame(weak_from_this()));
}

// Static, with the weak pointer as a copy, so that the waiting routine neither uses a destroyed
// board nor keeps it alive.
Routine MergeMapData::SaveAtEndOfFrame(std::weak_ptr<MergeMapData> board) {
  co_await EndOfFrame();
  const std::shared_ptr<MergeMapData> changed = board.lock();
  if (changed && changed->isSavedSoon_) changed->Save();
}

// Changes only the entry of this cell. When an item moves, its former cell has to be emptied by a
// separate call.
void MergeMapData::ChangeItemData(Osprey::IntVector2 cell, const ItemRef& itemData, bool refreshEvent) {
  if (!gridDataDict.Has(cell)) {
    Log::Error(
        Format("地图中没有当前格子!({0}, {1}) (the board {2} has no such cell)", cell.x, cell.y, LevelName));
    return;
  }
  SaveSoon();
  if (itemData) {
    itemData->SetData_GridPos(cell);
    itemDataDict.Set(cell, itemData);
    // Raised after the item is in `itemDataDict`, so listeners find it there. It is raised for any
    // item put on a cell, even one that only moved.
    EventManager::ExecuteEvent(EventActionConsts::MergeEvent_CreateItem, itemData);
  } else {
    itemDataDict.Remove(cell);
  }
  // A caller that changes several cells can pass false and call `TellCellsChanged` once at the
  // end.
  if (refreshEvent) TellCellsChanged();
}

void MergeMapData::TellCellsChanged() const {
  MarksChanged.Raise();
  EventManager::ExecuteEvent(EventActionConsts::MergeEvent_MapDataChange);
  EventManager::ExecuteEvent(EventActionConsts::MapEvent_RefreshTaskNum);
}

bool MergeMapData::DeleteItemInMapOrBag(const std::string& templateName, Vec3& worldPos, bool unspwanItem,
                                        bool onlyToolBag) {
  const Ref<BoardOnScreen> shown = *BoardOnScreen::Current;
  worldPos = Vec3(0);
  if (!onlyToolBag)
    for (const auto& [cell, standing] : itemDataDict) {
      if (standing->PrefabName != templateName || !standing->IsFree()) continue;
      // Holds the item by a pointer of its own, since `ChangeItemData` removes the entry to which
      // `standing` refers, and the view is removed after that.
      const ItemRef item = standing;
      // Asks for the position while the item still has its cell and its view.
      if (shown) worldPos = shown->PlaceOfView(*item);
      ChangeItemData(item->GridPos, nullptr, true);
      Save();
      if (unspwanItem && shown) shown->RemoveView(item);
      // Has to leave the loop here, because the removal has changed the map that it iterates over.
      return true;
    }
  // From here on, `worldPos` is the place of the bags, even if no item is found and the result is
  // false. Without a board on the screen it stays 0.
  if (shown) worldPos = shown->PlaceOfBags();
  for (ItemList* const bag : {&storePackList, &containerPackList, &toolsPackList}) {
    const auto item = std::ranges::find(*bag, templateName, &MergeItemData::PrefabName);
    if (item == bag->end()) continue;
    bag->erase(item);
    Save();
    TellBagsChanged();
    return true;
  }
  return false;
}

void MergeMapData::ClearMapItemCD(double seconds) {
  // Iterates over a copy, since listeners to an item's changes may add or remove items.
  for (const ItemRef& item : ItemsOnCells())
    if (item->IsFree()) item->ClearCD(seconds, /*save=*/false, /*refresh=*/true);
  Save();
}

int32_t MergeMapData::CountItems(const std::string& templateName) const {
  // Counts all names in one pass at the first call after a change; further calls are only lookups.
  // With two free items of a name on the cells and one in a bag, the result is 3.
  if (!itemCounts_) {
    OrderedMap<std::string, int32_t>& counts = itemCounts_.emplace();
    for (const auto& [cell, item] : itemDataDict)
      if (item->IsFree()) ++counts[item->PrefabName];
    for (const ItemList* const bag : {&storePackList, &containerPackList, &toolsPackList})
      for (const ItemRef& item : *bag) ++counts[item->PrefabName];
  }
  const int32_t* const count = itemCounts_->Find(templateName);
  return count ? *count : 0;
}

int32_t MergeMapData::CountInBags(const std::string& templateName) const {
  std::ptrdiff_t count = 0;
  for (const ItemList* const bag : {&storePackList, &containerPackList, &toolsPackList})
    count += std::ranges::count(*bag, templateName, &MergeItemData::PrefabName);
  return static_cast<int32_t>(count);
}

void MergeMapData::TellBagsChanged() const {
  const MergeLevelManager& boards = MergeLevelManager::Instance();
  // Changes to the bags of a board that isn't open are saved but not announced.
  if (boards.CurrentMapData.get() == this) boards.BagsChanged.Raise();
}

void MergeMapData::OnBagChanged() {
  // Comes before the listeners are informed, because it resets the cached counts that they may ask
  // for.
  SaveSoon();
  TellBagsChanged();
}

// Looks for this very object, not for an item with the same name.
int32_t MergeMapData::RemoveFromList(ItemList& list, const ItemRef& item) {
  const auto found = std::ranges::find(list, item);
  if (found == list.end()) return -1;
  const auto slot = static_cast<int32_t>(list.erase(found) - list.begin());
  OnBagChanged();
  // `erase` returns the place after the removed item, which is its old index. In a list of three,
  // removing the second gives 1, while removing the third gives 2, which equals the new size and
  // so becomes -1, the value with which `AddToStorePackList` appends.
  return slot == std::ssize(list) ? -1 : slot;
}

void MergeMapData::ClearList(ItemList& list) {
  list.clear();
  OnBagChanged();
}

bool MergeMapData::AddToStorePackList(const ItemRef& item, int32_t index) {
  const auto count = static_cast<int32_t>(storePackList.size());
  if (count >= StoreManager::Instance().totalGridCount()) return false;
  // Limits the index to the current size, since the bag may have shrunk in the meantime. With 5
  // items, the indexes -1 and 9 both insert at 5, and 2 inserts at 2.
  storePackList.insert(storePackList.begin() + (index < 0 ? count : std::min(index, count)), item);
  OnBagChanged();
  return true;
}
void MergeMapData::RemoveStorePackList(const ItemRef& item) { RemoveFromList(storePackList, item); }
int32_t MergeMapData::RemoveStorePackListWithCount(const ItemRef& item) {
  return RemoveFromList(storePackList, item);
}
void MergeMapData::ResetStorePack() { ClearList(storePackList); }

bool MergeMapData::AddToContainerPackList(const ItemRef& item) {
  if (std::ranges::find(containerPackList, item->PrefabName, &MergeItemData::PrefabName) !=
      containerPackList.end())
    return false;
  containerPackList.push_back(item);
  OnBagChanged();
  return true;
}
void MergeMapData::RemoveContainerPackList(const ItemRef& item) { RemoveFromList(containerPackList, item); }
void MergeMapData::ResetContainerPack() { ClearList(containerPackList); }

void MergeMapData::AddToToolsPackList(const ItemRef& item) {
  toolsPackList.push_back(item);
  OnBagChanged();
}
void MergeMapData::RemoveToolsPackList(const ItemRef& item) { RemoveFromList(toolsPackList, item); }
void MergeMapData::ResetToolsPack() { ClearList(toolsPackList); }

void MergeMapData::AddDataToBubbleList(const ItemRef& item) {
  bubbleDataList.push_back(item);
  SaveSoon();
}
void MergeMapData::RemoveDataFromBubbleList(const ItemRef& item) { RemoveFromList(bubbleDataList, item); }
void MergeMapData::ResetBubbleList() { ClearList(bubbleDataList); }

CustomJSONObject MergeMapData::ItemDatasToList() const { return RecordsOf(OnCells, ItemsOnCells()); }

// Replaces the unread records of the cells too, and saves at once without raising events.
void MergeMapData::ListToItemDatas(const CustomJSONObject& records) {
  if (!records.isList()) return;
  PlaceItems(ReadItems(OnCells, records));
  SaveLevelData();
}
// Takes the list as it is, without the size check of `AddToStorePackList` and without raising
// `BagsChanged`.
void MergeMapData::ListToLevelStorePackData(const CustomJSONObject& records) {
  if (!records.isList()) return;
  storePackList = ReadItems(Storage, records);
  SaveLevelStorePackData();
}
void MergeMapData::ListToLevelContainerPackData(const CustomJSONObject& records) {
  if (!records.isList()) return;
  containerPackList = ReadItems(Containers, records);
  SaveLevelContainerPackData();
}
void MergeMapData::ListToLevelToolsPackData(const CustomJSONObject& records) {
  if (!records.isList()) return;
  toolsPackList = ReadItems(Tools, records);
  SaveLevelToolsPackData();
}

// `RecordsOf` adds the unread records to each part, so they reach the cloud as well. The names of
// the parts have to match those in `FromCloud`.
CustomJSONObject MergeMapData::ToCloud() const {
  CustomJSONObject parts = CustomJSONObject::CreateDict();
  parts.Set("mapData", ItemDatasToList());
  parts.Set("storeData", RecordsOf(Storage, storePackList));
  parts.Set("containerData", RecordsOf(Containers, containerPackList));
  parts.Set("toolsStoreData", RecordsOf(Tools, toolsPackList));
  return parts;
}

void MergeMapData::FromCloud(const CustomJSONObject& parts) {
  if (!parts.isDict()) return;
  ListToItemDatas(parts["mapData"]);
  ListToLevelStorePackData(parts["storeData"]);
  ListToLevelContainerPackData(parts["containerData"]);
  ListToLevelToolsPackData(parts["toolsStoreData"]);
}

void MergeMapData::TryNewDiscoveryItemByEnterNewDungeon() const {
  const Ref<GameManager> game = GameManager::Instance();
  // A board that the player has emptied still counts as played, since its cells are saved as the
  // text of an empty list.
  if (!game || SaveUtils::GetString(OnCells + LevelName).empty()) return;
  for (const auto& [cell, item] : itemDataDict)
    if (item->IsFree()) game->TryNewDiscoveryItem(item->PrefabName);
}

}  // namespace tansy
