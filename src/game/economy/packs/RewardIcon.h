#pragma once

#include "engine/ui/Text.h"
#include "game/shell/rewards/MergeRewardItem.h"
#include "game/widgets/cells/IconSlot.h"

namespace tansy {

/// Shows the icon and the count of one reward in a cell. The caller passes the cell's objects, because their
/// names differ between templates.
class RewardIcon {
 public:
  /// Shows the reward. `before` is a prefix for the count, such as the "x" in "x5".
  void Show(const MergeRewardItem& reward, const Ref<Node>& place, const Ref<Text>& count,
            const char* before) {
    if (reward == shown_ && icon_.Icon()) return;
    icon_.Show(reward.ShowRewardPrefabName(), place);
    if (count) count->SetText(before + reward.ShowRewardCountTxt());
    shown_ = reward;
  }
  void Clear() { icon_.Clear(); }
  const MergeRewardItem& ShownReward() const { return shown_; }

 private:
  IconSlot icon_;
  MergeRewardItem shown_;
};

}  // namespace tansy
