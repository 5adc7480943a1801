#pragma once

#include <memory>
#include <vector>

#include "engine/ui/controls/RecyclingView.h"

namespace tansy {

struct CollectionFrameData;
class CollectionItems;
class Text;
class UIPanel_Collection;

/// A frame of the collection book, which shows a chain: its name, the number of discovered items, and a cell
/// for each item.
class CollectionsFrame : public RecyclingCell {
 public:
  Ref<Text> frameTitle, discoveredProgress;
  /// A mark that is visible when the player has opened all presents of the chain.
  Ref<SceneObject> fullDiscoveredIcon;
  Ref<Node> itemParentTF;
  /// The position of the first cell.
  Vec3 spawnPosition{-296, 150, 0};
  /// The distances from a cell to the next column and to the next row.
  float itemXOffset = 199, itemYOffset = 200;
  int32_t eachLineMaxCount = 4;

  /// The cells, created on demand. If the chain has fewer items than cells, the remaining cells are inactive;
  /// they are kept for longer chains.
  std::vector<Ref<CollectionItems>> collectionItemList;
  int32_t itemTotalCount = 0;
  /// The number of presents of this chain that the player has opened.
  int32_t currentUnlockCount = 0;

  /// Shows a chain. Frames are reused, so this one may have shown another chain before.
  void SetupFrameInformation(Ref<UIPanel_Collection> manager, std::shared_ptr<CollectionFrameData> record);
  void RefreshItemState();
  /// Called by a cell when the player has opened its present.
  void ItemCalimed();

  HAS_MEMBERS(CollectionsFrame)

 private:
  void CreateItems();
  /// Places the first `itemCount` cells in rows, from left to right.
  void CalculateItemPositionByCount(int32_t itemCount);
  void SetupItemInformation();
  void RefreshFrameText();
  void TryRemoveClaimedDict();

  Ref<UIPanel_Collection> collectionsManager;
  std::shared_ptr<CollectionFrameData> frameData;
};

}  // namespace tansy
