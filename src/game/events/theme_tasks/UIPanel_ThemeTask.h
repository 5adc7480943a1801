#pragma once

#include <vector>

#include "engine/ui/Text.h"
#include "engine/ui/controls/Slider.h"
#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

class UI_ThemeTask_Item;
class UI_ThemeTask_StageReward;

/// The theme that runs: its open tasks, and the way through its stages.
class UIPanel_ThemeTask : public UIPanelBase {
 public:
  Ref<Text> text_Title, t_ActiveTitle, t_CountDown;
  Ref<Text> t_Point, t_Point_Count;
  Ref<Slider> s_progress;
  /// The marks of the stages lie along the whole of it.
  Ref<Rect> rewardList;
  Ref<Node> taskGrid;
  /// All tasks are done.
  Ref<SceneObject> CompleteGo;
  Ref<Text> t_Complete;
  Ref<Button> btn_Close;

  void OnInitUI() override;
  Routine OnShowUI() override;
  void OnFrame() override;
  Routine RefreshUI();
  void RefreshUIAfterCompleteTask() { Start(RefreshUI()); }
  void DoUpdateThemeTaskTimeCount();

  HAS_MEMBERS(UIPanel_ThemeTask)

 private:
  void ShowStages();
  void ShowTasks();

  std::vector<Ref<UI_ThemeTask_Item>> showTaskItem;
  std::vector<Ref<UI_ThemeTask_StageReward>> showCountReward;
  /// Where the bar grows to.
  float nowSliderValue = 0;
  float TimeCount = 1.1f;
};

}  // namespace tansy
