#pragma once

#include <vector>

#include "engine/ui/Text.h"
#include "game/shell/rewards/MergeRewardItem.h"
#include "game/widgets/cells/IconSlot.h"

namespace tansy {

/// A row of reward icons in a panel. In templates, each icon's place is an instance of `RewardSlot`.
class RewardSlots {
 public:
  /// Shows the icon of each reward in the place with the same index, and its count. The parents of places
  /// without a reward are hidden. Rewards without a place are not shown.
  void Show(const std::vector<MergeRewardItem>& rewards, const std::vector<Ref<Node>>& places,
            const std::vector<Ref<Text>>& counts);

 private:
  std::vector<IconSlot> icons_;
};

}  // namespace tansy
