#pragma once

#include "engine/ui/Text.h"
#include "game/shell/rewards/MergeRewardItem.h"
#include "game/widgets/cells/IconSlot.h"

namespace tansy {

/// The place of one reward in the cells of offers, whatever their templates call its parts.
class RewardIcon {
 public:
  /// `before` stands before the count: "x5".
  void Show(const MergeRewardItem& reward, const Ref<Node>& place, const Ref<Text>& count,
            const char* before) {
    if (reward == shown_ && icon_.Icon()) return;
    icon_.Show(reward.ShowRewardPrefabName(), place);
    if (count) count->SetText(before + reward.ShowRewardCountTxt());
    shown_ = reward;
  }
  void Clear() { icon_.Clear(); }
  const MergeRewardItem& Shown() const { return shown_; }

 private:
  IconSlot icon_;
  MergeRewardItem shown_;
};

}  // namespace tansy
