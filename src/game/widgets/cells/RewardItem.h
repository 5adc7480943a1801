#pragma once

#include "game/shell/rewards/MergeRewardItem.h"
#include "game/widgets/cells/IconSlot.h"

namespace tansy {

class Text;

/// One reward in a row of a list: its icon, and how many.
class RewardItem : public Component {
 public:
  Ref<Node> partentTF;
  /// May be missing.
  Ref<Text> text_num;
  IconSlot gO;

  /// A picture fills this room. What is no reward changes nothing.
  void Create(const MergeRewardItem& rewardItem, int height, int width);
  void EmptyClear() { gO.Clear(); }

  HAS_MEMBERS(RewardItem)
};

}  // namespace tansy
