#pragma once

#include "game/shell/rewards/MergeRewardItem.h"
#include "game/widgets/cells/IconSlot.h"

namespace tansy {

class Text;

/// A reward in a row of a list: its icon and its count.
class RewardItem : public Component {
 public:
  Ref<Node> partentTF;
  /// The label that shows how many of the reward there are. May be null.
  Ref<Text> text_num;
  IconSlot gO;

  /// Shows the reward. If its icon is a single image, the icon gets the size `width` x `height`. Does nothing
  /// if the reward is invalid.
  void Create(const MergeRewardItem& rewardItem, int height, int width);
  void EmptyClear() { gO.Clear(); }

  HAS_MEMBERS(RewardItem)
};

}  // namespace tansy
