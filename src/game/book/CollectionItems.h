#pragma once

#include <memory>
#include <string>

#include "game/board/items/MergeItemTypes.h"
#include "game/shell/rewards/MergeRewardItem.h"
#include "game/widgets/cells/IconSlot.h"

namespace tansy {

class Animator;
class Button;
class CollectionsFrame;
class MergeItemDefinition;
class Text;

/// The item that a cell of the collection book shows.
struct CollectionItemData {
  /// The item's index in its chain, from 0.
  int32_t ID = 0;
  std::shared_ptr<const MergeItemDefinition> itemData;
  Ref<CollectionsFrame> frameData;
};

/// A cell of the collection book. Shows a question mark until the player has made the item, then a present to
/// open, and afterwards the item itself.
class CollectionItems : public Component {
 public:
  Ref<Text> itemNameText, t_ItemCount;
  /// The parent of the item's icon.
  Ref<Node> discoveredBg;
  Ref<SceneObject> undiscoveredGO, boxGO;
  Ref<Button> clickableGO;
  Ref<Animator> boxParticle;

  MergeItemDiscoveryState DiscoveryState = MergeItemDiscoveryState::NONE;
  /// The name of the item's template.
  std::string ItemName;
  /// The reward for opening the present.
  MergeRewardItem rewardItem;

  /// Sets the item to show. Cells are reused, so this one may have shown another item before.
  void SetItemData(const CollectionItemData& data);
  void RefreshItemState(MergeItemDiscoveryState state);
  /// Opens the present and grants its reward. Does nothing if no present is waiting.
  void DiscoveredItem();

  void OnCreate() override;

  HAS_MEMBERS(CollectionItems)

 private:
  void SetItemBasicInformation();
  /// Makes the present wobble. Neighbouring presents start at different points of the animation, so that they
  /// don't move in step.
  void SetParticleActivity();

  CollectionItemData mData;
  IconSlot iconGO;
};

}  // namespace tansy
