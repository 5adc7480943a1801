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

/// A board: its cells, the items on them, its bubbles and its three bags. The items, the bubbles and each bag
/// are saved under separate keys. Operations that move items save all five together at the end of the frame,
/// so that an item is never lost between two of them or saved twice.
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

  /// Raised when the marks of orders on the cells have to be redrawn.
  Multicast<> MarksChanged;

  /// Restores the cells and items of the layout. Keeps the bags and bubbles.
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
  /// Saves all five parts now.
  void Save();
  /// Saves all five parts once, at the end of the frame. Call this after changing an item or a list without
  /// the operations below.
  void SaveSoon();

  /// Puts an item on the cell, or empties the cell if `itemData` is nullptr. If `refreshEvent` is true, also
  /// calls `TellCellsChanged`.
  void ChangeItemData(Osprey::IntVector2 cell, const ItemRef& itemData, bool refreshEvent);
  /// Tells the listeners that items on the cells have changed: the marks of orders, the orders and the
  /// story's tasks.
  void TellCellsChanged() const;
  /// Removes one item of the template and finds its position in the world. Searches the cells, unless
  /// `onlyToolBag` is true, then all three bags. `unspwanItem` also removes the item's view.
  bool DeleteItemInMapOrBag(const std::string& templateName, Vec3& worldPos, bool unspwanItem,
                            bool onlyToolBag);
  /// Shortens the cooldowns of all free items on the cells by `seconds`.
  void ClearMapItemCD(double seconds);
  /// Returns the number of free items of the template on the cells and in the bags. The counts of all items
  /// are cached until the next change.
  int32_t CountItems(const std::string& templateName) const;
  int32_t CountInBags(const std::string& templateName) const;

  /// Puts the item into the storage bag at the index, or at the end for -1. Returns false if the bag is full.
  bool AddToStorePackList(const ItemRef& item, int32_t index = -1);
  void RemoveStorePackList(const ItemRef& item);
  /// Removes the item from the storage bag. Returns the index that it had, or -1 if it was the last one or
  /// wasn't in the bag.
  int32_t RemoveStorePackListWithCount(const ItemRef& item);
  /// Unused by this game.
  void ResetStorePack();
  /// Puts the item into the container bag. Returns false if the bag already contains an item of the same
  /// template.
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
  /// Replaces the parts of the board that the record contains. Keeps the others.
  void FromCloud(const CustomJSONObject& parts);
  /// Each of these functions replaces one part of the board, the cells or a bag, with the items from a list
  /// of records, and saves it. If `records` isn't a list, nothing changes.
  void ListToItemDatas(const CustomJSONObject& records);
  void ListToLevelStorePackData(const CustomJSONObject& records);
  void ListToLevelContainerPackData(const CustomJSONObject& records);
  void ListToLevelToolsPackData(const CustomJSONObject& records);

  /// Adds the free items of the board to the collection book, if the board was ever saved.
  void TryNewDiscoveryItemByEnterNewDungeon() const;

 private:
  static Routine SaveAtEndOfFrame(std::weak_ptr<MergeMapData> board);
  /// Returns the saved items of a part. Returns nullopt if nothing was saved or nothing can be read.
  std::optional<ItemList> Load(const std::string& part);
  ItemList ReadItems(const std::string& part, const CustomJSONObject& records);
  CustomJSONObject RecordsOf(const std::string& part, const ItemList& items) const;
  void Save(const std::string& part, const ItemList& items);
  /// Puts the items on the cells that their records name. If such a cell is taken or doesn't exist, the item
  /// moves to a free cell. If no cell is free, the item's record is kept in `unread_`.
  void Place(const ItemList& items);
  ItemList ItemsOnCells() const;
  /// Removes the item from the list. Returns the index that it had, or -1 if it was the last one or wasn't in
  /// the list.
  int32_t Take(ItemList& list, const ItemRef& item);
  void Empty(ItemList& list);
  /// Saves the board and tells the listeners that its bags have changed.
  void OnBagChanged();
  void TellBagsChanged() const;

  bool isSavedSoon_ = false;
  /// Number of free items by template name. nullopt after a change.
  mutable std::optional<OrderedMap<std::string, int32_t>> itemCounts_;
  /// Records of items that aren't in the table or found no free cell, by part. They are saved again
  /// unchanged.
  OrderedMap<std::string, std::vector<CustomJSONObject>> unread_;
};

}  // namespace tansy
