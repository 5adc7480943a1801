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

  // The parts that show the prize of the day. They have a common parent, which is hidden once the prize is
  // claimed.
  Ref<ShowItemInfo> stageRewardShowItemInfoBtn;
  Ref<Node> stageRewardParent;
  Ref<Button> btn_ClaimStageReward;
  Ref<SceneObject> canClaimLight;

  /// The parent of the rows with the goals.
  Ref<Node> itemGrid;
  /// Blocks taps for a moment after the player has claimed a goal. Another row moves to the place of the
  /// claimed one, and a quick second tap would claim it by accident.
  TapRest claimRest;

  Ref<Slider> slider_WeekProgress;
  Ref<Text> t_WeekProgress, t_WeekLeftTime;
  std::vector<Ref<UI_DailyTask_WeekItem>> bottomWeekItems;
  /// The place to which the icons of weekly points fly when the player gets points.
  Ref<Node> bottonScoreTarge;

  // A bubble that explains a weekly chest. Each chest has its own `ShowItemInfo` instead.
  // Unused by this game.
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
  /// Animates icons of the weekly points that the player has just got: the icons burst from `startWorldPos`
  /// and fly to `bottonScoreTarge`. Shows one icon for each point, but at most 8.
  Routine ScoreTweenAnim(MergeRewardItem reward, Vec3 startWorldPos);

  HAS_MEMBERS(UIPanel_NewDailyTask)

 private:
  Ref<UI_NewDailyTaskItem> MakeRow();
  void RefreshStageReward();
  void RefreshRows();

  OrderedMap<std::string, Ref<UI_NewDailyTaskItem>> dailyTaskItemDic;
  /// A single row that stands for all goals whose groups aren't visible yet.
  Ref<UI_NewDailyTaskItem> lockedItem;
  IconSlot prize_;
  RewardAttention attention_;
};

}  // namespace tansy
