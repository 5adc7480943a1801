#pragma once

#include <vector>

#include "engine/ui/Text.h"
#include "game/shell/rewards/MergeRewardItem.h"
#include "game/widgets/cells/IconSlot.h"

namespace tansy {

/// A row of reward icons in a panel. In the panel's template, the place of each icon is an instance of the
/// template `RewardSlot`.
class RewardSlots {
 public:
  /// Shows the icon and the count of each reward in the place with the same index. If there are fewer rewards
  /// than places, the parents of the remaining places are hidden. If there are more, the remaining rewards
  /// aren't shown.
  void Show(const std::vector<MergeRewardItem>& rewards, const std::vector<Ref<Node>>& places,
            const std::vector<Ref<Text>>& counts);

 private:
  std::vector<IconSlot> icons_;
};

}  // namespace tansy
