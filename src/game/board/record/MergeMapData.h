#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "base/OrderedMap.h"
#include "base/Vectors.h"
#include "game/board/items/MergeItemTypes.h"
#include "game/board/record/MergeGridData.h"
#include "game/board/record/MergeItemData.h"

namespace tansy {

class MapDefinition;

/// One board: its cells, the items on them, its bubbles and its three bags, each of which
/// is saved under a key of its own.
class MergeMapData {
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

  /// Puts an item on a cell, or takes away what stands there.
  void ChangeItemData(Osprey::IntVector2 cell, const ItemRef& itemData, bool refreshEvent);
  /// Takes one item of the template, first from the cells unless `onlyToolBag`, then from the
  /// bags, and says where it was.
  bool DeleteItemInMapOrBag(const std::string& templateName, Vec3& worldPos, bool unspwanItem,
                            bool onlyToolBag);
  /// Free items of the template on the cells and in the bags.
  int32_t CountItems(const std::string& templateName) const;

 private:
  enum class WhenEmpty { Delete, Write };

  /// What is saved of a part; none when nothing is.
  std::optional<ItemList> Load(const std::string& part);
  void Save(const std::string& part, const ItemList& items, WhenEmpty whenEmpty = WhenEmpty::Delete);

  /// Records of items that the table lacks, by part. They are saved again as they are.
  OrderedMap<std::string, std::vector<CustomJSONObject>> unread_;
};

}  // namespace tansy
