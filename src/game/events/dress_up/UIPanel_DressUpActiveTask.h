#pragma once

#include <vector>

#include "base/RunState.h"
#include "engine/ui/Text.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/controls/Slider.h"
#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

class UI_DressUpActiveTask_Item;
class UI_ThemeTask_StageReward;

/// The panel with the open tasks of the dress-up event, and the progress within the current round of rewards.
/// Unused while the event is switched off.
class UIPanel_DressUpActiveTask : public UIPanelBase {
 public:
  /// Returns the position from which the rewards fly: the first mark on the progress bar, or the middle of
  /// the screen if no panel shows a mark.
  static Vec3 PlaceOfRewards();

  Ref<Text> text_Title, t_ActiveTitle;
  Ref<Text> t_Point, t_Point_Count, t_CoinCount;
  Ref<Slider> s_progress;
  Ref<Text> t_FinishCount;
  Ref<Rect> rewardList;
  Ref<ScrollView> taskViewRect;
  Ref<Node> taskGrid;
  Ref<SceneObject> CompleteGo;
  Ref<Text> t_Complete;
  Ref<Button> btn_GoTO;
  Ref<Text> t_GoTO;
  Ref<Button> btn_Close;

  void OnInitUI() override;
  Routine OnShowUI() override;
  void OnFrame() override;
  Routine RefreshUI();
  void RefreshUIAfterCompleteTask() { Start(RefreshUI()); }

  HAS_MEMBERS(UIPanel_DressUpActiveTask)

 private:
  void ShowTasks();
  void GoToEvent();

  std::vector<Ref<UI_DressUpActiveTask_Item>> showTaskItem;
  /// The marks on the progress bar that show the rewards. Static, so that the static `PlaceOfRewards` can
  /// read them.
  static inline RunState<std::vector<Ref<UI_ThemeTask_StageReward>>> showCountReward;
  /// `nowSliderValue`: the value to which the progress bar is moving, from 0 to 1.
  /// `up`: 1 while the bar fills up at the end of a round of rewards, before it starts again from 0;
  /// otherwise 0.
  float nowSliderValue = 0, up = 0;
};

}  // namespace tansy
