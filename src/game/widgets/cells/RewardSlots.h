#pragma once

#include <vector>

#include "engine/ui/Text.h"
#include "game/shell/rewards/MergeRewardItem.h"
#include "game/widgets/cells/IconSlot.h"

namespace tansy {

/// The row of icons in which a panel shows rewards. Templates use an instance of `RewardSlot` for each place.
class RewardSlots {
 public:
  /// Shows each reward in a place, with its count. The parents of empty places are
  /// hidden. Rewards without a place are not shown.
  void Show(const std::vector<MergeRewardItem>& rewards, const std::vector<Ref<Node>>& places,
            const std::vector<Ref<Text>>& counts);

 private:
  std::vector<IconSlot> icons_;
};

}  // namespace tansy
