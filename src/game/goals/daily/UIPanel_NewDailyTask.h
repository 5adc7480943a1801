#pragma once

#include <string>
#include <vector>

#include "base/OrderedMap.h"
#include "engine/ui/Text.h"
#include "engine/ui/controls/Slider.h"
#include "game/goals/daily/RewardAttention.h"
#include "game/shell/panels/UIPanelBase.h"
#include "game/shell/rewards/MergeRewardItem.h"
#include "game/shell/tools/TapRest.h"
#include "game/widgets/cells/IconSlot.h"

namespace tansy {

class ShowItemInfo;
class UI_DailyTask_WeekItem;
class UI_NewDailyTaskItem;

/// The panel of the daily goals, with the prize of the day and the chests of the week.
class UIPanel_NewDailyTask : public UIPanelBase {
 public:
  Ref<Button> btn_Close;
  Ref<Text> t_Title, t_LeftTime, t_RewardDesc, t_DailyProgress;
  Ref<Slider> slider_DailyProgress;

  // The prize of the day. All parts are on one object, which is hidden once the prize is claimed.
  Ref<ShowItemInfo> stageRewardShowItemInfoBtn;
  Ref<Node> stageRewardParent;
  Ref<Button> btn_ClaimStageReward;
  Ref<SceneObject> canClaimLight;

  /// The parent of the rows.
  Ref<Node> itemGrid;
  /// Ignores taps for a moment after a claim. Another row moves to the claimed row's place, and a quick
  /// second tap would claim it by accident.
  TapRest claimRest;

  Ref<Slider> slider_WeekProgress;
  Ref<Text> t_WeekProgress, t_WeekLeftTime;
  std::vector<Ref<UI_DailyTask_WeekItem>> bottomWeekItems;
  /// Where the icons of weekly points fly to.
  Ref<Node> bottonScoreTarge;

  /// A bubble to explain a chest, replaced by the `ShowItemInfo` of the chests. Unused by this game.
  Ref<SceneObject> bottomTipObj;
  Ref<Text> tipTitleText, tipInfoText;
  Ref<Node> tipTarge, tipArrow;
  Ref<Button> tipCloseBtn;

  void OnInitUI() override;
  Routine OnShowUI() override;
  Routine OnHideUI() override;
  void RefreshUI();
  void UpdateEverySecond();
  void SetWeekProgress();
  /// Lets up to 8 icons burst from the position and fly to the points of the week.
  Routine ScoreTweenAnim(MergeRewardItem reward, Vec3 startWorldPos);

  HAS_MEMBERS(UIPanel_NewDailyTask)

 private:
  Ref<UI_NewDailyTaskItem> MakeRow();
  void RefreshStageReward();
  void RefreshRows();

  OrderedMap<std::string, Ref<UI_NewDailyTaskItem>> dailyTaskItemDic;
  /// The row that stands for all goals not revealed yet.
  Ref<UI_NewDailyTaskItem> lockedItem;
  IconSlot prize_;
  RewardAttention attention_;
};

}  // namespace tansy
