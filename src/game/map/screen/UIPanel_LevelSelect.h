#pragma once

#include <string>
#include <vector>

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

  /// The top bar of the panel manager, and what lies over the screen while a cut scene plays.
  Ref<TopResourceManager> topResourceManager() const;
  Ref<SceneObject> cutsceneMask() const;

  /// Opens what a player is told of without asking, once he knows the way to the board: so far the
  /// rush of orders.
  void CheckAutoShowPackToday();
  void RefreshMailRedPoint() {}
  /// Every open task gets its star on the map, where there is no place for one yet.
  void RefreshAllTaskInMap() {}
  void DestroyOldTaskStar(const std::string& /*taskId*/) {}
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
  Tween SlideBars(float top, float aside, float bottom);

  bool hasTween_ = false;
  std::vector<MergeRewardItem> flyItems_;
};

}  // namespace tansy
