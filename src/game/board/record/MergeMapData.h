#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "base/Delegate.h"
#include "base/OrderedMap.h"
#include "base/Vectors.h"
#include "engine/routines/Routine.h"
#include "game/board/items/MergeItemTypes.h"
#include "game/board/record/MergeGridData.h"
#include "game/board/record/MergeItemData.h"

namespace tansy {

class MapDefinition;

/// A board: its cells, the items on them, the floating bubbles and the three bags. The items on the cells,
/// the bubbles and each bag are saved under separate keys. Operations that move items save all five together
/// at the end of the frame, so that a saved game never contains an item twice or not at all.
class MergeMapData : public std::enable_shared_from_this<MergeMapData> {
 public:
  using ItemRef = std::shared_ptr<MergeItemData>;
  using ItemList = std::vector<ItemRef>;

  explicit MergeMapData(const MapDefinition& layout);

  std::string LevelName;
  MergeLevelType LevelType = MergeLevelType::none;
  OrderedMap<Osprey::IntVector2, MergeGridData> gridDataDict;
  OrderedMap<Osprey::IntVector2, ItemRef> itemDataDict;
  /// Items in bubbles that float over the board. They are on no cell.
  ItemList bubbleDataList;
  ItemList storePackList;
  ItemList containerPackList;
  ItemList toolsPackList;

  /// Raised when the marks that show which items are needed for orders have to be updated.
  Multicast<> MarksChanged;

  /// Resets the cells and the items on them to those of the layout. Keeps the bags and bubbles.
  void ResetData(const MapDefinition& layout);

  void LoadLevelData();
  void LoadLevelStorePackData();
  void LoadLevelContainerPackData();
  void LoadLevelToolsPackData();
  void LoadBubbleData();
  void SaveLevelData();
  void SaveLevelStorePackData();
  void SaveLevelContainerPackData();
  void SaveLevelToolsPackData();
  void SaveBubbleData();
  /// Saves the items on the cells, the three bags and the bubbles now.
  void Save();
  /// Saves the items on the cells, the three bags and the bubbles at the end of the frame, once for all
  /// changes. Has to be called after changing an item or a list directly, without the functions below.
  void SaveSoon();

  /// Puts an item on the cell, or empties the cell if `itemData` is nullptr. If `refreshEvent` is true, also
  /// informs the listeners by calling `TellCellsChanged`.
  void ChangeItemData(Osprey::IntVector2 cell, const ItemRef& itemData, bool refreshEvent);
  /// Informs the listeners that items on the cells have changed, so that the marks on the cells, the orders
  /// and the story's tasks are updated.
  void TellCellsChanged() const;
  /// Removes one item with this template name and sets `worldPos` to the position where it was. Searches the
  /// cells (unless `onlyToolBag` is true) and then all three bags. If `unspwanItem` is true, also removes the
  /// item's view. Returns false if there is no such item.
  bool DeleteItemInMapOrBag(const std::string& templateName, Vec3& worldPos, bool unspwanItem,
                            bool onlyToolBag);
  /// Shortens the cooldowns of the items on the cells by `seconds`. Skips items that are locked, in a box or
  /// in a bubble.
  void ClearMapItemCD(double seconds);
  /// Returns how many items with this template name are on the cells and in the bags. Items that are locked,
  /// in a box or in a bubble don't count. The counts of all items are cached until something changes.
  int32_t CountItems(const std::string& templateName) const;
  int32_t CountInBags(const std::string& templateName) const;

  /// Puts the item into the storage bag at the position `index`, or at the end if `index` is -1. Returns
  /// false if the bag is full.
  bool AddToStorePackList(const ItemRef& item, int32_t index = -1);
  void RemoveStorePackList(const ItemRef& item);
  /// Removes the item from the storage bag. Returns the index that the item had, so that it can be put back
  /// there. Returns -1 if the item was at the end of the bag or wasn't in the bag.
  int32_t RemoveStorePackListWithCount(const ItemRef& item);
  /// Unused by this game.
  void ResetStorePack();
  /// Puts the item into the container bag. Returns false if the bag already contains an item with the same
  /// template name.
  bool AddToContainerPackList(const ItemRef& item);
  void RemoveContainerPackList(const ItemRef& item);
  /// Unused by this game.
  void ResetContainerPack();
  void AddToToolsPackList(const ItemRef& item);
  void RemoveToolsPackList(const ItemRef& item);
  /// Unused by this game.
  void ResetToolsPack();
  void AddDataToBubbleList(const ItemRef& item);
  void RemoveDataFromBubbleList(const ItemRef& item);
  /// Unused by this game.
  void ResetBubbleList();

  /// Returns the records of the items on the cells.
  CustomJSONObject ItemDatasToList() const;
  /// Returns the record of the whole board for the cloud, without its bubbles.
  CustomJSONObject ToCloud() const;
  /// Replaces the items on the cells and in the bags with those from the cloud. If `parts` has no list for
  /// the cells or for one of the bags, the items there stay as they are.
  void FromCloud(const CustomJSONObject& parts);
  /// The following functions each replace one part of the board (the items on the cells or in one bag) with
  /// the items from a list of records, and save it. If `records` isn't a list, nothing changes.
  void ListToItemDatas(const CustomJSONObject& records);
  void ListToLevelStorePackData(const CustomJSONObject& records);
  void ListToLevelContainerPackData(const CustomJSONObject& records);
  void ListToLevelToolsPackData(const CustomJSONObject& records);

  /// Marks the items on the board as found in the collection book, except those that are locked, in a box or
  /// in a bubble. Does nothing if the board was never saved, since the player hasn't played it yet.
  void TryNewDiscoveryItemByEnterNewDungeon() const;

 private:
  static Routine SaveAtEndOfFrame(std::weak_ptr<MergeMapData> board);
  /// Loads the items of one part of the board: those on the cells, in one of the bags, or in bubbles. Returns
  /// nullopt if nothing was saved or nothing can be read.
  std::optional<ItemList> Load(const std::string& part);
  ItemList ReadItems(const std::string& part, const CustomJSONObject& records);
  CustomJSONObject RecordsOf(const std::string& part, const ItemList& items) const;
  void Save(const std::string& part, const ItemList& items);
  /// Puts the loaded items on the cells where they were. If such a cell is taken or no longer exists, the
  /// item moves to a free cell. If no cell is free, `unread_` keeps the item, so that it isn't lost.
  void PlaceItems(const ItemList& items);
  ItemList ItemsOnCells() const;
  /// Removes the item from a list, such as a bag. Returns the index that the item had; -1 if the item was at
  /// the end of the list or wasn't in the list.
  int32_t RemoveFromList(ItemList& list, const ItemRef& item);
  void ClearList(ItemList& list);
  /// Called after a change of a bag. Saves the board at the end of the frame, and informs the listeners of
  /// `MergeLevelManager::BagsChanged`.
  void OnBagChanged();
  void TellBagsChanged() const;

  bool isSavedSoon_ = false;
  /// Cache for `CountItems`: the number of items by template name. nullopt if something has changed since the
  /// items were counted.
  mutable std::optional<OrderedMap<std::string, int32_t>> itemCounts_;
  /// Saved records of items that can't be shown now, because the table doesn't contain them or no cell was
  /// free. The key tells where the items were saved: on the cells, in one of the bags, or in bubbles. The
  /// records are saved again unchanged, so that the player doesn't lose these items.
  OrderedMap<std::string, std::vector<CustomJSONObject>> unread_;
};

}  // namespace tansy
