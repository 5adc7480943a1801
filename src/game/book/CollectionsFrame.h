#pragma once

#include <memory>
#include <vector>

#include "engine/ui/controls/RecyclingView.h"

namespace tansy {

struct CollectionFrameData;
class CollectionItems;
class Text;
class UIPanel_Collection;

/// A frame of the collection book: the name of a chain, how many of its items are discovered, and their
/// cells.
class CollectionsFrame : public RecyclingCell {
 public:
  Ref<Text> frameTitle, discoveredProgress;
  /// Shown when all presents of the chain are opened.
  Ref<SceneObject> fullDiscoveredIcon;
  Ref<Node> itemParentTF;
  /// The position of the first cell, and the distances to the next column and the next row.
  Vec3 spawnPosition{-296, 150, 0};
  float itemXOffset = 199, itemYOffset = 200;
  int32_t eachLineMaxCount = 4;

  /// The cells, created on demand. Those beyond the chain's length are inactive and are reused for longer
  /// chains.
  std::vector<Ref<CollectionItems>> collectionItemList;
  int32_t itemTotalCount = 0;
  /// The number of presents opened so far.
  int32_t currentUnlockCount = 0;

  /// Shows a chain. Frames are reused, so the frame may have shown another chain before.
  void SetupFrameInformation(Ref<UIPanel_Collection> manager, std::shared_ptr<CollectionFrameData> record);
  void RefreshItemState();
  /// Called by a cell when the player has opened its present.
  void ItemCalimed();

  HAS_MEMBERS(CollectionsFrame)

 private:
  void CreateItems();
  /// Places the cells in rows. An incomplete last row is centred.
  void CalculateItemPositionByCount(int32_t itemCount);
  void SetupItemInformation();
  void RefreshFrameText();
  void TryRemoveClaimedDict();

  Ref<UIPanel_Collection> collectionsManager;
  std::shared_ptr<CollectionFrameData> frameData;
};

}  // namespace tansy
