#pragma once

#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Slider.h"
#include "game/goals/daily/DailyTaskConfig.h"
#include "game/goals/daily/RewardAttention.h"
#include "game/widgets/cells/IconSlot.h"

namespace tansy {

class ShowItemInfo;
class UIPanel_NewDailyTask;

/// A row in the panel of the daily goals. Shows a single goal, or stands for all goals that aren't visible
/// yet.
class UI_NewDailyTaskItem : public Component {
 public:
  /// The three layouts of the row, of which one is shown: for a goal in progress, for a claimed goal, and for
  /// all goals that aren't visible yet.
  Ref<SceneObject> InProgressRoot, claimedRoot, lockRoot;
  Ref<Text> t_TaskDesc, t_TaskDesc_C, t_Progress, t_WeeklyScore, t_RewardNum, lockText;
  Ref<Slider> slider_Progress;
  Ref<Button> btn_Claim;
  Ref<SceneObject> canClaimLight;
  /// The mark on the lock, shown if the player has already reached one of the goals behind it.
  Ref<SceneObject> lockPoint;
  Ref<ShowItemInfo> itemInfo;
  /// The parent of the reward's icon.
  Ref<Node> rewardParent;
  Ref<CanvasGroup> canvasGroup;
  /// The colour of `t_RewardNum` and `t_WeeklyScore` once the goal is claimed.
  Color finishTextColor{1, 0.86f, 0.74f, 1};

  void InitItem(const Ref<UIPanel_NewDailyTask>& panel, const DailyTaskGoal& goal);
  /// Makes the row stand for all goals that aren't visible yet. Its text tells the player how many goals they
  /// must claim to see more: `shownGoals`.
  void InitItemLocked(int32_t shownGoals);
  void RefreshItem();

  HAS_MEMBERS(UI_NewDailyTaskItem)

 private:
  void Claim();
  void ShowLock(bool show);

  bool isLocked = false;
  int32_t totalTasks = 0;
  Ref<UIPanel_NewDailyTask> uIPanel_DailyTask;
  std::string taskId;
  IconSlot reward_;
  RewardAttention attention_;
};

}  // namespace tansy
