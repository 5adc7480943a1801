#pragma once

#include <vector>

#include "engine/ui/Text.h"
#include "game/shell/rewards/MergeRewardItem.h"
#include "game/widgets/cells/IconSlot.h"

namespace tansy {

/// The row of places where a panel shows what something brings. Templates make each of `RewardSlot`.
class RewardSlots {
 public:
  /// Each reward gets a place and a count. The parents of places that stay empty hide, and rewards that
  /// find none aren't shown.
  void Show(const std::vector<MergeRewardItem>& rewards, const std::vector<Ref<Node>>& places,
            const std::vector<Ref<Text>>& counts);

 private:
  std::vector<IconSlot> icons_;
};

}  // namespace tansy
