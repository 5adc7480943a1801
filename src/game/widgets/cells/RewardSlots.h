#pragma once

#include <vector>

#include "engine/ui/Text.h"
#include "game/shell/rewards/MergeRewardItem.h"
#include "game/widgets/cells/IconSlot.h"

namespace tansy {

/// A row of rewards in a panel. The panel's template contains a cell for each reward, with an icon and a
/// count.
class RewardSlots {
 public:
  /// Shows each reward in the cell with the same index. `places` are the nodes to which the icons are added;
  /// each must be a direct child of its cell. `counts` are the texts for the counts. Cells without a reward
  /// are hidden. Rewards without a cell aren't shown.
  void Show(const std::vector<MergeRewardItem>& rewards, const std::vector<Ref<Node>>& places,
            const std::vector<Ref<Text>>& counts);

 private:
  std::vector<IconSlot> icons_;
};

}  // namespace tansy
