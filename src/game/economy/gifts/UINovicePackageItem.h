#pragma once

#include "game/economy/packs/RewardIcon.h"

namespace tansy {

/// A cell with one reward of a gift pack.
class UINovicePackageItem : public Component {
 public:
  Ref<Node> ItemContainer;
  Ref<Text> text_count;

  void SetData(const MergeRewardItem& reward) { icon_.Show(reward, ItemContainer, text_count, "X"); }
  void DestoryItemUI() { icon_.Clear(); }
  const MergeRewardItem& rewardItem() const { return icon_.ShownReward(); }

  HAS_MEMBERS(UINovicePackageItem)

 private:
  RewardIcon icon_;
};

/// A row with an item of a gift pack and the item's level. Unused by this game.
class UI_GiftPackage_Item : public Component {
 public:
  Ref<SceneObject> m_ShowItemInfo;
  Ref<Text> m_LblPrefabName, m_LblLevel;

  HAS_MEMBERS(UI_GiftPackage_Item)
};

}  // namespace tansy
