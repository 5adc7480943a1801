#pragma once

#include "game/economy/packs/RewardIcon.h"

namespace tansy {

/// One thing in a gift pack: its icon, and how many.
class UINovicePackageItem : public Component {
 public:
  Ref<Node> ItemContainer;
  Ref<Text> text_count;

  void SetData(const MergeRewardItem& reward) { icon_.Show(reward, ItemContainer, text_count, "X"); }
  void DestoryItemUI() { icon_.Clear(); }
  const MergeRewardItem& rewardItem() const { return icon_.Shown(); }

  HAS_MEMBERS(UINovicePackageItem)

 private:
  RewardIcon icon_;
};

}  // namespace tansy
