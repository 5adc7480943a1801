#pragma once

#include <memory>
#include <string>
#include <vector>

#include "base/RunState.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/controls/Slider.h"
#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

struct TaskItem;
class UI_MainLineTaskTip_NeedReward;
class UI_MainLineTaskTip_SliderItem;

/// A panel about one story task: what it needs, its rewards, and the progress within its story day. A story
/// day is a series of tasks. The panel is opened from the town. A button completes the task, or leads to the
/// board where the player can get the missing things.
class UIPanel_MainLineTaskTip : public UIPanelBase {
 public:
  Ref<Button> btn_Close, btn_complete, btn_nocomplete;
  Ref<Node> needRewardGrid;
  Ref<Text> text_Title, text_deccribe, text_Reward, text_Complete, text_NotComplete, t_TaskName, t_TaskExpNum;
  /// What the task builds in the town.
  Ref<Image> Picture;
  /// The section that shows how many tasks of the same story day are finished.
  Ref<Rect> dayRoot;
  Ref<Node> dayContent;
  /// `slider_day` shows the progress of the story day before this task is completed. `slider_day2`, drawn
  /// behind it, shows the progress afterwards.
  Ref<Slider> slider_day, slider_day2;

  std::string taskId;
  /// The task with the id `taskId`; null if there is none.
  std::shared_ptr<const TaskItem> taskItem;
  std::vector<Ref<UI_MainLineTaskTip_NeedReward>> needRewardItemList;
  std::vector<Ref<UI_MainLineTaskTip_SliderItem>> sliderItemList;

  void OnInitUI() override;
  Routine OnShowUI() override;
  void OnLateFrame() override;
  void ShowTaskItem();
  void ShowDayInfo(bool useTween);

  void CloseBtnClick();
  void ClearOrRepairByClick();
  void OnBtnShowMergePanelClicked();

  /// Called after the cut scene that follows a finished task. If the task has opened a new area, marks the
  /// area as opened, so that it is presented to the player on the map. The panel has closed by then, so this
  /// function uses the task that the panel showed last.
  static void CheckAreaFinishState();
  /// Called after `UIPanel_AreaFinished` has closed. If the task that this panel showed last has opened a new
  /// area, marks the area as opened, so that it is presented to the player on the map.
  static void CheckNewArea();

  HAS_MEMBERS(UIPanel_MainLineTaskTip)

 private:
  void ShowNeeds();

  static inline RunState<std::string> latestTaskId_;
  /// Whether the player's coins or the items on the board have changed since the task's needs were last
  /// updated.
  bool isOld_ = false;
};

}  // namespace tansy
