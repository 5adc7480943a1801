#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "base/DateTime.h"
#include "base/Delegate.h"
#include "base/RunState.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Text.h"
#include "engine/ui/controls/Button.h"
#include "game/board/items/MergeItemTypes.h"
#include "game/board/rules/UIMergeBase.h"
#include "game/shell/panels/MapEntry.h"
#include "game/shell/tools/TapRest.h"
#include "game/widgets/cells/IconSlot.h"

namespace tansy {

class CanvasGroup;
class MergeItemData;
class Particles;
class ScrollView;
class ShowItemInfo;
class SmoothTweenItem;
class SmoothTweenScrollRectExtend;
class UI_TaskItem;

/// The screen of the board. Around the cells, it shows the strip of order cards, the reward box, the info bar
/// of the selected item, and buttons that open other panels. `MergeController` updates the screen through the
/// interface `UIMergeBase`.
///
/// To open the screen, call `MergeLevelManager::ShowMergePanelByLevelType`, which opens a board first. Hiding
/// the screen saves and closes the board. The screen is created once and exists until the game ends.
class UIPanel_Merge : public UIMergeBase {
 public:
  // --- The info bar -----------------------------------------------------------------------

  /// Parent of the selected item's picture.
  Ref<Node> showTip_ItemBg;
  Ref<Text> showTip_Time;
  /// A short text on the picture of the selected item, such as the item's level.
  Ref<Text> showTip_State;
  Ref<Text> showTip_ItemDescribe;
  Ref<ShowItemInfo> btn_ItemTips;
  /// Parent of the buttons for what the player can do with the selected item.
  Ref<SceneObject> btnLayout;
  Ref<SceneObject> SwallowParent;
  Ref<Button> btn_Unlock, btn_Sell, btn_Delete, btn_RevokeSell, btn_ClearCDByAD, btn_ClearCD, btn_OpenBox,
      btn_Door, btn_DoubleEnergy;
  Ref<Text> text_Des_Unlock, text_Cost_Unlock, text_Des_Sell, text_Cost_Sell, text_Des_ClearCDByAD,
      text_ClearCDByADFree, text_Des_ClearCD, text_Cost_ClearCD, text_Free_ClearCD, text_Des_OpenBox,
      text_Des_Door;
  Ref<SceneObject> gO_DoubleEnergy_Off, gO_DoubleEnergy_On;
  /// The frame around the selected item. Hidden while nothing is selected.
  Ref<CanvasGroup> selectBox;
  /// Whether the player can end the next cooldown for free. Meant for a tutorial, but no tutorial sets it.
  bool isTutorialFreeClearCD = false;
  int32_t ClearCDGemCost = 0;
  /// Seconds by which a video ad shortens a cooldown. Set each time the player has watched an ad; the initial
  /// value is never used.
  int32_t adReduceTime = 9000;
  /// The time at which the bubble around the selected item bursts. `Min` while the button that opens the
  /// bubble is hidden.
  DateTime BubbleDieTime = DateTime::Min;
  /// The time at which the cooldown of the selected item ends. `Min` while the button that ends the cooldown
  /// is hidden.
  DateTime ChargeOverTime = DateTime::Min;
  /// The item that the player has just sold; nullptr if the sale can't be undone any more.
  std::shared_ptr<MergeItemData> lastSellItemData;

  // --- The strip of orders ----------------------------------------------------------------

  Ref<ScrollView> taskScrollview;
  Ref<Rect> grid_Task;
  /// The scenery behind the customers. Only shown on a long phone, which has room for it.
  Ref<SceneObject> Village;
  Ref<SmoothTweenScrollRectExtend> smoothTweenTask;
  /// The reward box, which is the first card in the strip above the board while it holds something.
  Ref<Button> btn_spawn;
  Ref<SmoothTweenItem> smoothTweenItem_Spawn;
  /// Number of items in the reward box.
  Ref<Text> t_LeftSpawn;
  /// Parent of the picture of the item that comes out of the reward box next.
  Ref<Node> spawnItemRoot;
  /// The story's card in the strip above the board. Shown if the player has everything for a task of the
  /// story; a tap leads to the town.
  Ref<Button> Btn_TaskComplete;
  Ref<SmoothTweenItem> smoothTweenItem_TaskComplete;
  /// The card of the daily goals in the strip above the board. Icons of battle pass points fly to it.
  Ref<SceneObject> uI_NewDailyTask;
  /// The cards of the open orders, in the order in which the strip shows them.
  std::vector<Ref<UI_TaskItem>> currentTaskList;
  /// Whether the order cards are being created because the screen opens. The customers then enter one after
  /// the other.
  bool firstEnter = false;
  std::string RewardBoxName;
  Ref<SceneObject> saveRewardBoxItem;
  /// The kind of the board when the reward box was last updated.
  MergeLevelType lastLevelType = MergeLevelType::none;
  /// Whether `TryMoveItemToMapByClick` is just now taking an item out of the reward box.
  bool isClickRewardBox = false;

  // --- Buttons, offers and effects --------------------------------------------------------

  Ref<Button> btn_Close, btn_OpenStore, btn_openShop, btn_openTask;
  /// Shows the number of items in the storage bag and the number of its slots.
  Ref<Text> t_StoreCount;
  /// The strip with the items of the storage bag. Covers the info bar while no item is selected, and
  /// while the player takes items out of the strip.
  Ref<SceneObject> StoreStrip;
  /// A mark on the close button, shown if the player has everything for a task of the story, which they can
  /// do in town.
  Ref<SceneObject> go_CloseTips;
  Ref<SceneObject> go_taskconum;
  Ref<Text> text_taskconum;
  Ref<Particles> effect_Store;
  Ref<Particles> effect_MergeAbove;
  bool isShowAboveEffect = false;
  Ref<SceneObject> mergeEffect;
  /// Pictures of the finger that shows new players what to do: one that drags an item, and two that point at
  /// a button. Of these two, `go_finger_up` is the larger one.
  Ref<SceneObject> go_finger_move, go_finger_up, go_finger_down;
  Tween tutor_move;
  float updateTimeInterval = 0;
  /// Raised when the player has returned from the board to the town. The town's screen then updates the red
  /// points on its buttons.
  static inline RunState<Multicast<>> onEnterAndRefreshRedPointState;

  // --- The panel --------------------------------------------------------------------------

  void OnInitUI() override;
  Routine OnShowUI() override;
  Routine OnHideUI() override;
  void OnFrame() override;
  void OnLateFrame() override;

  /// Closes the board and returns to the town.
  void OnBtnCloseClick();
  /// Hides the buttons on all order cards. Called when the player hands in an order, since only one can be
  /// handed in at a time.
  void HideAllTaskItemFinishBtn();
  void F_OpenStoreViewClick();
  /// Returns where items fly that the player gets as a reward: to the place of the reward box. If the player
  /// has scrolled the box out of the strip, they fly to the strip's left edge.
  Vec3 RewardBoxPlace() const;
  /// Moves the first item of the reward box to a free cell, or into the card collection if it is a card.
  void TryMoveItemToMapByClick();
  /// For `seconds`, the item gives nothing without a tap. Called after the player has ended the item's
  /// cooldown.
  Routine CloseAutoSpawnOut(float seconds, std::shared_ptr<MergeItemData> item);

  void RefreshSelectItemInfo() override;
  void PlayMergeEffect(Ref<Node> parent) override;
  void FixSellItem() override;
  void RefreshRewardBox() override;
  void RefreshTaskTween() override;
  void RefreshStoreEffect(bool show) override;
  void RefreshMergeAboveEffect(bool showEffect, Vec3 position) override;
  void RefreshBottomStore(int32_t index) override;
  void ResetTaskItem() override;
  void TutorTipMove(Vec2 start, Vec2 end) override;
  void TutorTipClick(Vec2 position, bool isUp) override;
  void TutorTipClick(const std::string& name) override;
  void StopTutorTip() override;
  void OnBagDataChange() override { CheckStoryTask(); }

  HAS_MEMBERS(UIPanel_Merge)

 private:
  /// Fits the strip of order cards to the height of the screen. On a long phone, the cards and the customers
  /// are larger.
  void FitOrders();
  /// Opens the boxes whose required level the player has reached. Called when the board opens, since the
  /// player may have gained levels in town.
  Routine OpenReachedBoxes();
  /// Updates `StoreStrip`, the strip with the items of the storage bag. The strip is only shown on the main
  /// board, since the player can't open the bags on other boards.
  void RefreshStoreStrip();
  /// Makes the button call `action` when it is tapped. Taps are ignored while an order is handed in.
  void ConnectButton(const Ref<Button>& button, std::function<void(UIPanel_Merge&)> action);
  void OpenShop();
  void OpenTaskList();
  void OnMapDataChange() { isMapChanged_ = true; }
  Routine SortItemViews();
  void OnItemCame(const std::shared_ptr<MergeItemData>& item);
  void OnCoinsChanged(int32_t /*amount*/) { CheckStoryTask(); }
  /// If the player has everything for a task of the story, shows the story's card and a mark on the close
  /// button.
  void CheckStoryTask();
  /// Whether a tutorial can start now: no panel covers the board, no other tutorial is running, and no order
  /// is being handed in.
  bool CanTeach() const;
  /// Starts the tutorial that leads new players to the town once they can do a task there.
  void LeadToTown();
  /// Starts the tutorial that explains the reward box.
  void TeachRewardBox();

  /// Scrolls the strip above the board back to its first card.
  void ScrollToRewardBox();
  void ShowFirstReward(const std::string& name);
  void MoveCardIntoAlbum(const std::string& levelName, const std::string& name);
  /// Removes the item from the reward box and shows the next one.
  void RemoveFromRewardBox(const std::string& levelName, const std::string& name);

  /// Shows one of the three pictures of the finger at a position in the world, and hides the others. Null
  /// hides all of them.
  void ShowFinger(const Ref<SceneObject>& finger, Vec2 place);
  /// Connects the buttons of the info bar with their actions.
  void InitInfoBar();
  /// Called once a second to update the countdowns of the info bar.
  void UpdateInfoBar();

  MapEntries offers_{MapEntry::Screen::Board};
  IconSlot showTip_Icon_;
  /// Blocks the buttons of the info bar for a moment after each tap. After a tap on "Unlock", for instance,
  /// the button "Sell" appears in the same place, and a double tap would sell the item that the player has
  /// just paid for.
  TapRest barRest_{0.5};
  /// Blocks the buttons that cost gems after a tap on one that doesn't. A player who sells one item after the
  /// other taps the same place each time, where a locked item has "Unlock".
  TapRest freeRest_{1};
  /// The item for which a button of the info bar was tapped last.
  std::weak_ptr<MergeItemData> barItem_;
  /// Keeps the story's card from being tapped by accident when it has just appeared.
  TapRest storyRest_{0.8};
  /// Whether the storage bag has changed since `StoreStrip` was last filled.
  bool isStoreChanged_ = false;
  /// When the storage bag last changed, in the time of `Clock::UnscaledTime`.
  double lastStoreChange_ = 0;
  /// Whether the items on the board have changed in this frame. The order cards are updated once, at the end
  /// of the frame.
  bool isMapChanged_ = false;
  /// How much higher the screen is than that of a short phone, in units of the interface.
  float moreHeight_ = 0;
  /// Size that the strip of order cards has on a short phone.
  Vec2 stripOfShortPhone_{0, 0};
  /// Whether the tutorials of `LeadToTown` and `TeachRewardBox` are waiting to start. They start when
  /// `CanTeach` returns true.
  bool leadsToTown_ = false, teachesBox_ = false;
};

}  // namespace tansy
