#pragma once

#include "engine/ui/Text.h"
#include "game/shell/rewards/MergeRewardItem.h"
#include "game/widgets/cells/IconSlot.h"

namespace tansy {

class ShowItemInfo;

/// A small cell with one reward. If the reward is a bag, tapping `showInfo` shows its contents.
class UI_RewardItem : public Component {
 public:
  Ref<Node> tranRoot;
  Ref<Text> text_Count;
  Ref<ShowItemInfo> showInfo;
  MergeRewardItem reward;

  void SetReward(const MergeRewardItem& newReward);

  HAS_MEMBERS(UI_RewardItem)

 private:
  IconSlot lastPrefab;
};

}  // namespace tansy
