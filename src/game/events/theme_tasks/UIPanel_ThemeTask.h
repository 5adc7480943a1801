#pragma once

#include <vector>

#include "engine/ui/Text.h"
#include "engine/ui/controls/Slider.h"
#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

class UI_ThemeTask_Item;
class UI_ThemeTask_StageReward;

/// The panel of the theme tasks. Shows the open tasks, and a bar with the player's points. The marks on the
/// bar are the stages, at which the player gets additional rewards.
class UIPanel_ThemeTask : public UIPanelBase {
 public:
  Ref<Text> text_Title, t_ActiveTitle, t_CountDown;
  Ref<Text> t_Point, t_Point_Count;
  Ref<Slider> s_progress;
  /// The bar along which the marks of the stages are placed.
  Ref<Rect> rewardList;
  Ref<Node> taskGrid;
  /// Shown when all tasks are done.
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
  /// The value to which the progress bar is moving.
  float nowSliderValue = 0;
  float TimeCount = 1.1f;
};

}  // namespace tansy
