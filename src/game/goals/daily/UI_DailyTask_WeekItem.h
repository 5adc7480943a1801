#pragma once

#include "engine/ui/Text.h"
#include "engine/ui/controls/Button.h"
#include "game/goals/daily/RewardAttention.h"
#include "game/shell/rewards/MergeRewardItem.h"
#include "game/widgets/cells/IconSlot.h"

namespace tansy {

class ShowItemInfo;

/// A weekly chest in the panel of the daily goals. The player opens it with weekly points.
class UI_DailyTask_WeekItem : public Component {
 public:
  Ref<Button> btn_Claim;
  Ref<SceneObject> canClaimLight;
  /// The parent of the reward's icon.
  Ref<Node> rewardParent;
  Ref<ShowItemInfo> showItemInfoBtn;
  Ref<Text> t_RewardNum, t_NeedScore;
  /// Shown once the player has claimed the chest. The icon of its reward is then tinted with `finishColor`.
  Ref<SceneObject> finishObj;
  Color finishColor{1, 1, 1, 0.5f};

  void InitWeekItem(int32_t score, const MergeRewardItem& reward);
  void RefreshWeekItem();

  HAS_MEMBERS(UI_DailyTask_WeekItem)

 private:
  IconSlot item;
  int32_t score = 0;
  RewardAttention attention_;
};

}  // namespace tansy
