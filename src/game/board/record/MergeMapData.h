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

/// One board: its cells, the items on them, its bubbles and its three bags, each of which
/// is saved under a key of its own. What changes any of them here has all five saved together
/// at the end of the frame, so that no item is ever lost between two of them or in both.
class MergeMapData : public std::enable_shared_from_this<MergeMapData> {
 public:
  using ItemRef = std::shared_ptr<MergeItemData>;
  using ItemList = std::vector<ItemRef>;

  explicit MergeMapData(const MapDefinition& layout);

  std::string LevelName;
  MergeLevelType LevelType = MergeLevelType::none;
  OrderedMap<Osprey::IntVector2, MergeGridData> gridDataDict;
  OrderedMap<Osprey::IntVector2, ItemRef> itemDataDict;
  /// They float, and stand on no cell.
  ItemList bubbleDataList;
  ItemList storePackList;
  ItemList containerPackList;
  ItemList toolsPackList;

  /// The marks of orders on the cells are to be drawn anew.
  Multicast<> MarksChanged;

  /// The layout's cells and items again. Bags and bubbles stay.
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
  /// All five, now.
  void Save();
  /// All five, once, at the end of this frame. Whoever changes an item or a list without the
  /// operations below asks for it.
  void SaveSoon();

  /// Puts an item on a cell, or takes away what stands there.
  void ChangeItemData(Osprey::IntVector2 cell, const ItemRef& itemData, bool refreshEvent);
  /// To those who show what stands on the cells or wait for it: the marks of orders, the orders and the
  /// tasks of the story.
  void TellCellsChanged() const;
  /// Takes one item of the template, first from the cells unless `onlyToolBag`, then from the
  /// bags, and says where it was.
  bool DeleteItemInMapOrBag(const std::string& templateName, Vec3& worldPos, bool unspwanItem,
                            bool onlyToolBag);
  /// Shortens the cooldowns of all free items on the cells.
  void ClearMapItemCD(double seconds);
  /// Free items of the template on the cells and in the bags. All of them are counted at once, and
  /// again only after a change.
  int32_t CountItems(const std::string& templateName) const;
  int32_t CountInBags(const std::string& templateName) const;

  /// At the end for -1. Not in a full bag, which the answer tells.
  bool AddToStorePackList(const ItemRef& item, int32_t index = -1);
  void RemoveStorePackList(const ItemRef& item);
  /// The slot that it held; -1 for the last one, or when it wasn't there.
  int32_t RemoveStorePackListWithCount(const ItemRef& item);
  void ResetStorePack();
  /// One of each template, no more, which the answer tells.
  bool AddToContainerPackList(const ItemRef& item);
  void RemoveContainerPackList(const ItemRef& item);
  void ResetContainerPack();
  void AddToToolsPackList(const ItemRef& item);
  void RemoveToolsPackList(const ItemRef& item);
  void ResetToolsPack();
  void AddDataToBubbleList(const ItemRef& item);
  void RemoveDataFromBubbleList(const ItemRef& item);
  void ResetBubbleList();

  /// The records of the items on the cells, and all that the cloud keeps of the board.
  CustomJSONObject ItemDatasToList() const;
  CustomJSONObject ToCloud() const;
  /// Takes the parts that are there.
  void FromCloud(const CustomJSONObject& parts);
  /// Take the place of what is there, from a list of records, and are saved. What is no list
  /// changes nothing.
  void ListToItemDatas(const CustomJSONObject& records);
  void ListToLevelStorePackData(const CustomJSONObject& records);
  void ListToLevelContainerPackData(const CustomJSONObject& records);
  void ListToLevelToolsPackData(const CustomJSONObject& records);

  /// The free items of a board that was played before stand in the collection book.
  void TryNewDiscoveryItemByEnterNewDungeon() const;

 private:
  static Routine SaveAtEndOfFrame(std::weak_ptr<MergeMapData> board);
  /// What is saved of a part; none when nothing is, or when nobody can read it.
  std::optional<ItemList> Load(const std::string& part);
  ItemList ReadItems(const std::string& part, const CustomJSONObject& records);
  CustomJSONObject RecordsOf(const std::string& part, const ItemList& items) const;
  void Save(const std::string& part, const ItemList& items);
  /// Puts items on the cells that their records name. Those who find no place there move to a
  /// free cell, and wait in their record when there is none.
  void Place(const ItemList& items);
  ItemList ItemsOnCells() const;
  /// The place that it had in the list; -1 for the last one, or when it wasn't there.
  int32_t Take(ItemList& list, const ItemRef& item);
  void Empty(ItemList& list);
  /// Keeps it, and tells it to those who show the bags.
  void OnBagChanged();
  void TellBagsChanged() const;

  bool isSavedSoon_ = false;
  /// By template; none after a change.
  mutable std::optional<OrderedMap<std::string, int32_t>> itemCounts_;
  /// Records of items that the table lacks or that have no room, by part. They are saved again as
  /// they are.
  OrderedMap<std::string, std::vector<CustomJSONObject>> unread_;
};

}  // namespace tansy
