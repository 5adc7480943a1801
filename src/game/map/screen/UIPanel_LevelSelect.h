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
#include "game/shell/panels/UIPanelBase.h"
#include "game/shell/rewards/MergeRewardItem.h"
#include "game/story/cutscenes/CutsceneStartType.h"

namespace tansy {

class Cutscene;
class ImageSpritesContainer;
class TopResourceManager;
struct TaskItem;

/// The screen over the town's map, from which the player reaches every feature. Exists during the whole game
/// session, and starts when the map has been loaded. Features add their own buttons with `AddMapEntry`.
class UIPanel_LevelSelect : public UIPanelBase {
 public:
  UIPanel_LevelSelect() : stars_(*this), dressPoints_(*this) {}

  Ref<Rect> TopBar, LeftBar, RightBar, BottomBar;
  /// The buttons that open the board and the list of story tasks.
  Ref<Button> BTN_EnterMerge, BTN_Task;
  /// `BTN_Decorate` shows the places that the player can decorate. `BTN_ExitDressup` hides them again, and
  /// also ends the preview of a decoration.
  Ref<Button> BTN_Decorate, BTN_ExitDressup;
  /// The badge on `BTN_Task`. Visible while there is a newly opened area that the player hasn't been shown
  /// yet.
  Ref<SceneObject> GO_CompleteNum;
  /// The picture on the button of the pushed gift, and the pictures that it can show. Unused by this game.
  Ref<Image> Icon_push;
  Ref<ImageSpritesContainer> Icon_pushContainer;
  /// An invisible shield over the screen. Active while the camera moves to a task or a new area, so that taps
  /// do nothing.
  Ref<SceneObject> PanelShieldInput;

  /// Raised after the cut scene of a finished task, because the task's area may be finished as well.
  static inline RunState<Multicast<>> CheckAreaFinish;

  /// Returns the bar with the player's resources, which belongs to `UISystem`.
  Ref<TopResourceManager> topResourceManager() const;
  /// Returns the mask over the screen during cut scenes, which belongs to `UISystem`.
  Ref<SceneObject> cutsceneMask() const;

  // --- Buttons -------------------------------------------------------------------------------

  /// Updates all buttons, for example because an offer has appeared or ended.
  void RefreshGiftIcon();
  /// Unused by this game.
  void RegreshAllRedPoint() { entries_.Refresh(); }
  /// Stores the points that the player has earned for a feature, as a text. After the next cut scene of a
  /// task, this text flies to the feature's button: the one whose `MapEntry::effect` is `button`.
  void AddEffectCount(const std::string& button, const std::string& count) {
    entries_.AddCount(button, count);
  }
  /// Updates the badge `GO_CompleteNum`.
  void RefreshCPTask();
  /// Returns false if the area has been opened, but the player hasn't been shown it yet.
  bool CheckAndAddNewAreaItem(const std::string& areaId) const;
  void RefreshMailRedPoint() { entries_.Refresh(); }
  /// Updates the red point on the button that opens the collection book, and the red points on the tabs
  /// inside the book.
  void RefreshCollectionRedPointState();
  /// Unused by this game.
  void RereshCollection() { RefreshCollectionRedPointState(); }
  // Do nothing: `entries_` updates the buttons of all features. Unused by this game.
  void RefreshSettingPoint() {}
  void CloseAllActivePackage() {}
  /// Shows another picture on the button of the pushed gift. Unused by this game.
  void RefreshIconPush(const std::string& icon);

  /// Slides the bars with the buttons out of the screen. `TweenBtnBack` slides them in again.
  void TweenBtnForward();
  void TweenBtnBack();
  /// Returns the parts of the screen, in pixels, in which cards and buttons cover the map.
  const std::vector<Area>& CoveredAreas() const { return covered_; }

  // --- The map ---------------------------------------------------------------------------------

  /// Creates a star on the map for each open task that doesn't have one yet.
  void RefreshAllTaskInMap() { stars_.RefreshAll(); }
  /// Updates which stars shine: those of tasks that the player can pay for. Waits until the end of the frame,
  /// so that several calls in one frame cause only one update.
  void RefreshTaskRedPoint() { starsAreOld_ = true; }
  void DestroyOldTaskStar(const std::string& taskId) { stars_.DestroyOld(taskId); }
  void ShowAllMapStar() { stars_.ShowAll(); }
  void HideAllMapStar() { stars_.HideAll(); }
  /// Called before the map is destroyed. Clears the references to the stars and marks over the map.
  void ForgetMarks();
  /// Moves the camera to the place of a task. If `showTask` is true, opens the panel of the task there.
  void CameraMoveToTaskPoint(const std::string& taskId, bool showTask);
  void TryMoveCameraToCompleteTask();
  void CameraMoveToPoint(Vec3 world, float seconds) const;
  /// Moves the camera to a newly opened area, then opens the panel about the area. `local` is the area's
  /// `OpenedArea::view`.
  void CameraMoveToLocalPoint(Vec3 local, float seconds, const std::string& areaId);
  /// Opens the panel about a finished area, if there is one; then moves the camera to the next newly opened
  /// area. Waits until no panel, cut scene or tutorial covers the town.
  void CheckNewAreaInMain();
  /// Finds the areas that were opened in an earlier game session but never shown to the player, and shows
  /// them.
  void FindOpenedAreas();
  /// Makes the icons of the rewards fly to the top bar after the next cut scene of a task. Doesn't grant the
  /// rewards: the caller has already done so.
  void AddCutsceneFinishFlyItem(const std::vector<MergeRewardItem>& rewards);
  /// Called when the cut scene of a task has ended, or immediately if the task has none.
  void OnCutsceneFinished(Ref<Cutscene> cutscene, CutsceneStartType startType);
  /// Whether all tasks of the area are finished. Returns false for an area without tasks. Unused by this
  /// game.
  static bool GetAreaIsFnished(const std::string& areaId);
  /// A listener for `CutsceneManager::CutsceneFinishEvent` that only removes itself. Unused by this game.
  void onCutsceneFinished(Ref<Cutscene> cutscene, CutsceneStartType startType);
  /// Called after another saved game has been loaded from the cloud.
  void RefreshAfterLoadFirestoreData();

  // --- Decorations -----------------------------------------------------------------------------

  /// Shows a mark over each place that the player can decorate.
  void ShowAllMapDressPoint();
  void HideAllMapDressPoint();
  /// Shows a look that an event offers, at its place on the map.
  void PreviewDress(const std::string& indicatorId, int32_t look);
  /// Starts the choice of a place to decorate: hides the buttons and stars, and shows a mark over each place.
  void StartDecorating();
  /// Whether the player is choosing a place to decorate or a decoration for it, or previewing a decoration
  /// from an event.
  bool IsDecorating() const { return isDressing || isPreview; }
  void LeaveDecorations();
  /// Shows the button for decorations and looks if the player has won a decoration or finished an area.
  void CheckHaveDress();

  // --- Panels that open automatically, implemented in `game/app/start` -------------------------

  /// Opens the panels that are due, such as offers, one after another. Called when the game has started, and
  /// when the player has reached a new level. Does nothing during a tutorial, or before the player has built
  /// something.
  void CheckAutoShowPackToday();

  void OnBegin() override;
  void OnActivate() override;
  void OnFrame() override;
  void OnLateFrame() override;

  HAS_MEMBERS(UIPanel_LevelSelect)

 private:
  void RegisterEvents();
  void OnLevelUp(int32_t /*level*/);
  void OnTaskNumChanged();
  void OnBackFromBoard();
  /// Whether there is a finished or newly opened area that the player hasn't been shown yet.
  static bool HasAreaNews();
  /// Waits until the camera has arrived at the place of the task, then opens the panel of the task. Catches
  /// all taps while waiting.
  Routine ShowTaskThere(std::shared_ptr<const TaskItem> task);
  /// Whether nothing covers the town, and no cut scene or tutorial is running.
  bool IsTownFree() const;
  /// Moves the camera to a newly opened area, then opens the panel about the area. Ends when that panel has
  /// opened.
  Routine PresentArea(Vec3 local, float seconds, std::string areaId);
  void CheckNewAreaLater(float seconds);
  /// Called after the last cut scene of a finished task. Makes the rewards fly to the top bar. Then
  /// reports with `CheckAreaFinish` that an area may be finished, and gives the player a new level if they
  /// have enough experience.
  void CelebrateTask();
  /// Opens the first panel that is due: the question for a rating, a gift pack, a pushed gift, or the order
  /// rush.
  void CheckActivityOpen();
  void LoadAutoShowPackData();
  /// Queues the panel of an offer, unless it has already opened automatically today.
  void ShowOnceADay(const std::string& offer, const std::string& panel);
  Routine PlayUIEffect_reward();
  Tween SlideBars(float top, float aside, float bottom);
  void FindCovers();
  void UpdateCoveredAreas();

  MapEntries entries_{MapEntry::Screen::Town};
  TaskStars stars_;
  DressPoints dressPoints_;
  bool starsAreOld_ = false;
  /// The buttons are updated each time this value exceeds 1 second. It starts above 1, so that the first
  /// frame updates them.
  float TimeCount = 1.1f;
  bool hasTween_ = false;
  std::vector<Ref<Rect>> covers_;
  std::vector<Area> covered_;
  bool isDressing = false, isPreview = false;
  /// Id of the place where the player previews a decoration that an event offers.
  std::string preIndicator;
  /// The look that the place `preIndicator` had before the preview.
  int32_t preIndex = 0;
  bool looksForArea_ = false;
  RoutineHandle presentAreaRoutine_;
  std::vector<std::function<void()>> CutsceneCompleteAnimCB;
  /// Whether the panel of a gift pack has opened automatically since the start of the game.
  bool isCheck = false;
  /// Whether the panel of the combination gift has opened automatically since the start of the game.
  bool autoShowCombinatieGift = false;
  bool loadAutoShowPackData = false;
  /// The day to which `autoShowPackTodayData` belongs.
  DateTime autoShowPackDate;
  /// The offers whose panels have opened automatically on that day.
  std::vector<std::string> autoShowPackTodayData;
};

}  // namespace tansy
