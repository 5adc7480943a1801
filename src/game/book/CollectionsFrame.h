#pragma once

#include <memory>
#include <vector>

#include "engine/ui/controls/RecyclingView.h"

namespace tansy {

struct CollectionFrameData;
class CollectionItems;
class Text;
class UIPanel_Collection;

/// A chain in the collection book: its name, how much of it was found, and its things.
class CollectionsFrame : public RecyclingCell {
 public:
  Ref<Text> frameTitle, discoveredProgress;
  /// Everything was found.
  Ref<SceneObject> fullDiscoveredIcon;
  Ref<Node> itemParentTF;
  /// Where the first thing stands, how far the next one is from it, and the next row.
  Vec3 spawnPosition{-296, 150, 0};
  float itemXOffset = 199, itemYOffset = 200;
  int32_t eachLineMaxCount = 4;

  /// Those that are shown; further ones wait for a longer chain.
  std::vector<Ref<CollectionItems>> collectionItemList;
  int32_t itemTotalCount = 0;
  /// How many presents were opened.
  int32_t currentUnlockCount = 0;

  /// The frame may have shown another chain before.
  void SetupFrameInformation(Ref<UIPanel_Collection> manager, std::shared_ptr<CollectionFrameData> record);
  void RefreshItemState();
  /// The player has opened one of its presents.
  void ItemCalimed();

  HAS_MEMBERS(CollectionsFrame)

 private:
  void CreateItems();
  /// A last row that isn't full stands in the middle: the best thing crowns its chain.
  void CalculateItemPositionByCount(int32_t itemCount);
  void SetupItemInformation();
  void RefreshFrameText();
  void TryRemoveClaimedDict();

  Ref<UIPanel_Collection> collectionsManager;
  std::shared_ptr<CollectionFrameData> frameData;
};

}  // namespace tansy
