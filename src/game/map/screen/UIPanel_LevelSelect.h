#pragma once

#include <string>
#include <vector>

#include "base/Delegate.h"
#include "base/RunState.h"
#include "engine/tween/Tween.h"
#include "game/board/rewards/MergeRewardItem.h"
#include "game/shell/panels/UIPanelBase.h"
#include "game/story/cutscenes/CutsceneStartType.h"

namespace tansy {

class Cutscene;
class TopResourceManager;

/// The screen of the town's map, over the map itself: a part of the core interface that
/// stays for the whole run.
class UIPanel_LevelSelect : public UIPanelBase {
 public:
  /// The support has answered.
  Ref<SceneObject> settingRedPoint;
  Ref<Rect> TopBar, LeftBar, RightBar, BottomBar;
  /// Opens the board.
  Ref<Button> BTN_EnterMerge;
  /// Opens the list of the story's tasks.
  Ref<Button> BTN_Task;

  /// The story has shown what a task has changed, so its area may be finished.
  static inline RunState<Multicast<>> CheckAreaFinish;

  /// The top bar of the panel manager, and what lies over the screen while a cut scene plays.
  Ref<TopResourceManager> topResourceManager() const;
  Ref<SceneObject> cutsceneMask() const;

  /// Decides which panels open by themselves, after the start and with each level. A player
  /// who has yet to build something is left in peace.
  void CheckAutoShowPackToday();
  void RefreshMailRedPoint() {}
  /// Every open task gets its star on the map, where there is no place for one yet.
  void RefreshAllTaskInMap() {}
  void DestroyOldTaskStar(const std::string& /*taskId*/) {}
  /// Leads to a task in the town and opens its tip. The town has no camera that could go there.
  void CameraMoveToTaskPoint(const std::string& taskId, bool showTask);
  /// Presents the next area that a task has opened.
  void CheckNewAreaInMain();
  /// These fly to the top bar when the story's cut scene has shown what they are for.
  void AddCutsceneFinishFlyItem(const std::vector<MergeRewardItem>& rewards);
  /// The cut scene of a task has ended, or there was none.
  void OnCutsceneFinished(Ref<Cutscene> cutscene, CutsceneStartType startType);

  /// The bars slide out of the screen and back.
  void TweenBtnForward();
  void TweenBtnBack();

  void OnCreate() override;

  HAS_MEMBERS(UIPanel_LevelSelect)

 private:
  void OnLevelUp(int32_t /*level*/) { CheckAutoShowPackToday(); }
  void CheckActivityOpen();
  Tween SlideBars(float top, float aside, float bottom);

  bool hasTween_ = false;
  std::vector<MergeRewardItem> flyItems_;
};

}  // namespace tansy
