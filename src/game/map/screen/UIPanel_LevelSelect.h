#pragma once

#include <functional>
#include <string>
#include <vector>

#include "base/DateTime.h"
#include "base/Delegate.h"
#include "base/RunState.h"
#include "engine/tween/Tween.h"
#include "game/map/screen/DressPoints.h"
#include "game/map/screen/TaskStars.h"
#include "game/shell/panels/MapEntry.h"
#include "game/shell/panels/PopUp.h"
#include "game/shell/panels/UIPanelBase.h"
#include "game/shell/rewards/MergeRewardItem.h"
#include "game/story/cutscenes/CutsceneStartType.h"

namespace tansy {

class Cutscene;
class TopResourceManager;
struct TaskItem;

/// The screen of the town's map, over the map itself: from here the player enters every feature. A
/// part of the core interface that stays for the whole run; it begins once the map is there. Features
/// add their buttons by themselves, each with an `AddMapEntry`.
class UIPanel_LevelSelect : public UIPanelBase {
 public:
  UIPanel_LevelSelect() : stars_(*this), dressPoints_(*this) {}

  Ref<Rect> TopBar, LeftBar, RightBar, BottomBar;
  /// The board, and the list of the story's tasks.
  Ref<Button> BTN_EnterMerge, BTN_Task;
  /// Into the decorations, and back to the town.
  Ref<Button> BTN_Decorate, BTN_ExitDressup;
  /// An area waits to be opened.
  Ref<SceneObject> GO_CompleteNum;
  /// Takes every tap while the camera must not be disturbed.
  Ref<SceneObject> PanelShieldInput;

  /// The story has shown what a task has changed, so its area may be finished.
  static inline RunState<Multicast<>> CheckAreaFinish;

  /// The top bar of the panel manager, and what lies over the screen while a cut scene plays.
  Ref<TopResourceManager> topResourceManager() const;
  Ref<SceneObject> cutsceneMask() const;

  // --- Buttons -------------------------------------------------------------------------------

  /// Another offer may be there, or gone.
  void RefreshGiftIcon();
  void RegreshAllRedPoint() { entries_.Refresh(); }
  /// The button with this effect lets the count fly in when the next cut scene has ended.
  void AddEffectCount(const std::string& button, const std::string& count) {
    entries_.AddCount(button, count);
  }
  /// Marks the tasks' button while an area waits.
  void RefreshCPTask();
  /// False when that area waits.
  bool CheckAndAddNewAreaItem(const std::string& areaId) const;
  void RefreshMailRedPoint() { entries_.Refresh(); }
  /// Something new stands in the collection book, or no longer. The book hears it, too.
  void RefreshCollectionRedPointState();
  void RereshCollection() { RefreshCollectionRedPointState(); }

  /// The bars slide out of the screen and back.
  void TweenBtnForward();
  void TweenBtnBack();
  /// Where cards and buttons lie over the map, in pixels.
  const std::vector<Area>& Covered() const { return covered_; }

  // --- The map ---------------------------------------------------------------------------------

  /// Every open task gets its star on the map.
  void RefreshAllTaskInMap() { stars_.RefreshAll(); }
  /// At the end of the frame: coins come in swarms.
  void RefreshTaskRedPoint() { starsAreOld_ = true; }
  void DestroyOldTaskStar(const std::string& taskId) { stars_.DestroyOld(taskId); }
  void ShowAllMapStar() { stars_.ShowAll(); }
  void HideAllMapStar() { stars_.HideAll(); }
  /// The map goes. The next one gets marks of its own.
  void ForgetMarks();
  /// Leads to a task in the town, and with `showTask` opens its tip there.
  void CameraMoveToTaskPoint(const std::string& taskId, bool showTask);
  void TryMoveCameraToCompleteTask();
  void CameraMoveToPoint(Vec3 world, float seconds) const;
  /// Goes to a newly opened area, steps back and presents it.
  void CameraMoveToLocalPoint(Vec3 local, float seconds, const std::string& areaId);
  /// Once the town can be seen: celebrates a finished area, then presents the next area that a task has
  /// opened.
  void CheckNewAreaInMain();
  /// Finds those that the last game opened and did not present, and lets them be presented.
  void FindOpenedAreas();
  /// These fly to the top bar when the story's cut scene has shown what they are for.
  void AddCutsceneFinishFlyItem(const std::vector<MergeRewardItem>& rewards);
  /// The cut scene of a task has ended, or there was none.
  void OnCutsceneFinished(Ref<Cutscene> cutscene, CutsceneStartType startType);
  /// Another saved game came from the cloud.
  void RefreshAfterLoadFirestoreData();

  /// After the start, for whoever left the game in the middle of the town's first lessons.
  void GoOnTeaching();

  // --- Decorations -----------------------------------------------------------------------------

  /// A mark stands over each place that the player can decorate.
  void ShowAllMapDressPoint();
  void HideAllMapDressPoint();
  /// Shows a look that an event offers, where it would stand.
  void PreviewDress(const std::string& indicatorId, int32_t look);
  /// Lets the player choose a place to decorate.
  void Decorate();
  /// The player chooses a place to decorate, or looks at an offer.
  bool IsDecorating() const { return isDressing || isPreview; }
  void LeaveDecorations();
  /// Shows the button for decorations and looks, once the player has won a decoration or finished an area.
  void CheckHaveDress();

  // --- What opens by itself --------------------------------------------------------------------

  /// After the start, and when the player comes to town after a new level. At most one panel opens in each
  /// visit, and none before the player has built something.
  void CheckAutoShowPackToday();

  void OnBegin() override;
  void OnActivate() override;
  void OnFrame() override;
  void OnLateFrame() override;

  HAS_MEMBERS(UIPanel_LevelSelect)

 private:
  void Join();
  void OnLevelUp(int32_t /*level*/);
  void OnTaskNumChanged();
  void OnBackFromBoard();
  /// Lets a panel open by itself if the player has reached a level since the last visit.
  void BeginVisit();
  /// Whether a finished area or a new one waits to be shown.
  static bool HasAreaNews();
  /// Nobody disturbs the way there.
  Routine ShowTaskThere(std::shared_ptr<const TaskItem> task);
  /// Nothing lies over it, and nobody leads the player.
  bool IsTownFree() const;
  /// Ends once the player has seen it.
  Routine PresentArea(Vec3 local, float seconds, std::string areaId);
  void CheckNewAreaLater(float seconds);
  /// What follows the last scene of a task: a finished area, rewards, a new level.
  void CelebrateTask();
  void CheckActivityOpen();
  void LoadAutoShowPackData();
  bool MayShow(const PopUp& one) const;
  bool TryShow(const PopUp& one);
  Routine PlayUIEffect_reward();
  Tween SlideBars(float top, float aside, float bottom);
  void FindCovers();
  void SeeWhatIsCovered();

  MapEntries entries_{MapEntry::Screen::Town};
  TaskStars stars_;
  DressPoints dressPoints_;
  bool starsAreOld_ = false;
  /// Above 1 the buttons are looked after, so that the first frame does.
  float TimeCount = 1.1f;
  bool hasTween_ = false;
  std::vector<Ref<Rect>> covers_;
  std::vector<Area> covered_;
  bool isDressing = false, isPreview = false;
  /// Where the preview is, and what stood there before.
  std::string preIndicator;
  int32_t preIndex = 0;
  bool looksForArea_ = false;
  RoutineHandle presentsArea_;
  std::vector<std::function<void()>> CutsceneCompleteAnimCB;
  /// A panel has opened by itself in this visit; a new level waits for the next one.
  bool hasOffered_ = false, hasNewLevel_ = false;
  bool loadAutoShowPackData = false;
  DateTime autoShowPackDate;
  std::vector<std::string> autoShowPackTodayData;
};

}  // namespace tansy
