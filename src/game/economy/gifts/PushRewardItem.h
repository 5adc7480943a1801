#pragma once

#include "engine/ui/controls/Button.h"
#include "game/economy/packs/RewardIcon.h"

namespace tansy {

class MergeItemDefinition;

/// A cell for one reward of a gift, with a button that explains the reward. Unused by this game.
class PushRewardItem : public Component {
 public:
  Ref<Node> ItemContainer;
  Ref<Text> text_count;
  Ref<Button> btn_InfoTips;

  void SetData(const MergeRewardItem& reward);
  void DestoryItemUI() { icon_.Clear(); }
  const MergeRewardItem& rewardItem() const { return icon_.ShownReward(); }

  HAS_MEMBERS(PushRewardItem)

 protected:
  /// Hides the info button for items of the categories `used` and `consumable`, and shows it for all others.
  /// Only called for rewards that are board items.
  virtual void SetTextKind(const MergeItemDefinition& thing);

 private:
  RewardIcon icon_;
};

}  // namespace tansy
