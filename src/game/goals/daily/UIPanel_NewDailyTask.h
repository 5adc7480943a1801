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

/// The goals of the day, their prize, and the chests of the week.
class UIPanel_NewDailyTask : public UIPanelBase {
 public:
  Ref<Button> btn_Close;
  Ref<Text> t_Title, t_LeftTime, t_RewardDesc, t_DailyProgress;
  Ref<Slider> slider_DailyProgress;

  // The day's prize: all on one object, which goes with the prize.
  Ref<ShowItemInfo> stageRewardShowItemInfoBtn;
  Ref<Node> stageRewardParent;
  Ref<Button> btn_ClaimStageReward;
  Ref<SceneObject> canClaimLight;

  /// Holds the rows.
  Ref<Node> itemGrid;
  /// Another goal comes to where a claimed one was: the second of two quick taps isn't meant for it.
  TapRest claimRest;

  Ref<Slider> slider_WeekProgress;
  Ref<Text> t_WeekProgress, t_WeekLeftTime;
  std::vector<Ref<UI_DailyTask_WeekItem>> bottomWeekItems;
  /// Points of the week fly there.
  Ref<Node> bottonScoreTarge;

  /// A bubble about one chest. The chests explain themselves, so it stays closed.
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
  /// Some icons burst out of the position and fly to the points of the week.
  Routine ScoreTweenAnim(MergeRewardItem reward, Vec3 startWorldPos);

  HAS_MEMBERS(UIPanel_NewDailyTask)

 private:
  Ref<UI_NewDailyTaskItem> MakeRow();
  void RefreshStageReward();
  void RefreshRows();

  OrderedMap<std::string, Ref<UI_NewDailyTaskItem>> dailyTaskItemDic;
  /// Stands for the goals to come.
  Ref<UI_NewDailyTaskItem> lockedItem;
  IconSlot prize_;
  RewardAttention attention_;
};

}  // namespace tansy
