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

/// What a cell of the collection book shows.
struct CollectionItemData {
  /// The place in its chain, from 0.
  int32_t ID = 0;
  std::shared_ptr<const MergeItemDefinition> itemData;
  Ref<CollectionsFrame> frameData;
};

/// A thing in the collection book: a shadow of it until the player has made one, then a present, and once
/// that was opened the thing itself.
class CollectionItems : public Component {
 public:
  Ref<Text> itemNameText, t_ItemCount;
  /// Holds the picture of what was found.
  Ref<Node> discoveredBg;
  Ref<SceneObject> undiscoveredGO;
  /// Holds the picture of what was not.
  Ref<Node> shadow;
  Ref<SceneObject> boxGO;
  Ref<Button> clickableGO;
  Ref<Animator> boxParticle;

  MergeItemDiscoveryState DiscoveryState = MergeItemDiscoveryState::NONE;
  /// The template of the thing.
  std::string ItemName;
  /// What the present holds.
  MergeRewardItem rewardItem;

  /// The cell may have shown another thing before.
  void SetItemData(const CollectionItemData& data);
  void RefreshItemState(MergeItemDiscoveryState state);
  /// Opens the present.
  void DiscoveredItem();

  void OnCreate() override;

  HAS_MEMBERS(CollectionItems)

 private:
  void SetItemBasicInformation();
  /// Neighbours wobble out of step.
  void SetParticleActivity();

  CollectionItemData mData;
  IconSlot iconGO;
};

}  // namespace tansy
