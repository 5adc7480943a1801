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

/// What one story task costs and brings, and how far its day has come. The town opens it; it
/// completes the task, or leads to the board where what is missing can be had.
class UIPanel_MainLineTaskTip : public UIPanelBase {
 public:
  Ref<Button> btn_Close, btn_complete, btn_nocomplete;
  Ref<Node> needRewardGrid;
  Ref<Text> text_Title, text_deccribe, text_Reward, text_Complete, text_NotComplete, t_TaskName, t_TaskExpNum;
  /// What the town will have.
  Ref<Image> Picture;
  /// How far the tasks of the day are: with this one done, and behind it without.
  Ref<Rect> dayRoot;
  Ref<Node> dayContent;
  Ref<Slider> slider_day, slider_day2;

  std::string taskId;
  /// None for an unknown id.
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

  /// Called after the story's scene of a task: marks the area that the task has opened, and lets the town
  /// present what is new. The tip is gone by then, so both are about the task of the latest tip.
  static void CheckAreaFinishState();
  static void CheckNewArea();

  HAS_MEMBERS(UIPanel_MainLineTaskTip)

 private:
  void ShowNeeds();

  static inline RunState<std::string> latestTaskId_;
  /// Coins or things have come or gone.
  bool isOld_ = false;
};

}  // namespace tansy
