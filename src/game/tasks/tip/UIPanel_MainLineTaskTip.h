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

/// A panel about one story task: what it costs and brings, and the progress of the day's tasks. Opened from
/// the town. Completes the task, or leads to the board where the player can get what is missing.
class UIPanel_MainLineTaskTip : public UIPanelBase {
 public:
  Ref<Button> btn_Close, btn_complete, btn_nocomplete;
  Ref<Node> needRewardGrid;
  Ref<Text> text_Title, text_deccribe, text_Reward, text_Complete, text_NotComplete, t_TaskName, t_TaskExpNum;
  /// What the task builds in the town.
  Ref<Image> Picture;
  /// The section with the progress of the day's tasks.
  Ref<Rect> dayRoot;
  Ref<Node> dayContent;
  /// `slider_day` shows the progress before the task is completed, `slider_day2` behind it the progress
  /// afterwards.
  Ref<Slider> slider_day, slider_day2;

  std::string taskId;
  /// Null for an unknown id.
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

  /// Called after the cut scene of a task. Marks the area that the task has opened, and makes the town
  /// present what is new. Uses the task that the panel showed last, since the panel has closed by then.
  static void CheckAreaFinishState();
  /// Called after the panel about a finished area has closed. Does the same as `CheckAreaFinishState`.
  static void CheckNewArea();

  HAS_MEMBERS(UIPanel_MainLineTaskTip)

 private:
  void ShowNeeds();

  static inline RunState<std::string> latestTaskId_;
  /// Whether coins or board items have changed since the needs were shown.
  bool isOld_ = false;
};

}  // namespace tansy
