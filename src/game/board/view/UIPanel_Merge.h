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

/// The board's screen. It is created once and exists for the whole game session. Showing it opens the board;
/// hiding it saves and closes the board. Around the cells are the strip of orders with the reward box and the
/// story's card, the info bar of the selected item, and the buttons that lead elsewhere. The rules control
/// all this through `UIMergeBase`.
class UIPanel_Merge : public UIMergeBase {
 public:
  // --- The info bar -----------------------------------------------------------------------

  /// Parent of the selected item's picture.
  Ref<Node> showTip_ItemBg;
  Ref<Text> showTip_Time;
  Ref<Text> showTip_ItemName;
  /// The short text beside the name, such as the item's level.
  Ref<Text> showTip_State;
  Ref<Text> showTip_ItemDescribe;
  Ref<ShowItemInfo> btn_ItemTips;
  /// Parent of the buttons for the item's actions.
  Ref<SceneObject> btnLayout;
  Ref<SceneObject> SwallowParent;
  Ref<Button> btn_Unlock, btn_Sell, btn_Delete, btn_RevokeSell, btn_ClearCDByAD, btn_ClearCD, btn_OpenBox,
      btn_Door, btn_DoubleEnergy;
  Ref<Text> text_Des_Unlock, text_Cost_Unlock, text_Des_Sell, text_Cost_Sell, text_Des_ClearCDByAD,
      text_ClearCDByADFree, text_Des_ClearCD, text_Cost_ClearCD, text_Free_ClearCD, text_Des_OpenBox,
      text_Des_Door;
  Ref<SceneObject> gO_DoubleEnergy_Off, gO_DoubleEnergy_On;
  /// Hidden while nothing is selected.
  Ref<CanvasGroup> selectBox;
  /// Whether the next cooldown can be ended for free.
  bool isTutorialFreeClearCD = false;
  int32_t ClearCDGemCost = 0;
  /// Seconds that the last ad took off a cooldown.
  int32_t adReduceTime = 9000;
  /// When the bubble of the selected item bursts. `Min` while the button that opens the bubble is hidden.
  DateTime BubbleDieTime = DateTime::Min;
  /// When the cooldown of the selected item ends. `Min` while the button that ends the cooldown is hidden.
  DateTime ChargeOverTime = DateTime::Min;
  /// The item that was just sold, while the sale can be undone.
  std::shared_ptr<MergeItemData> lastSellItemData;

  // --- The strip of orders ----------------------------------------------------------------

  Ref<ScrollView> taskScrollview;
  Ref<Rect> grid_Task;
  /// The background of the customers, shown if a long phone has room for it.
  Ref<SceneObject> Village;
  Ref<SmoothTweenScrollRectExtend> smoothTweenTask;
  /// The reward box. Items fly to it.
  Ref<Button> btn_spawn;
  Ref<SmoothTweenItem> smoothTweenItem_Spawn;
  /// Number of items in the reward box.
  Ref<Text> t_LeftSpawn;
  /// Parent of the first item's picture.
  Ref<Node> spawnItemRoot;
  /// Shows that a task of the story can be done.
  Ref<Button> Btn_TaskComplete;
  Ref<SmoothTweenItem> smoothTweenItem_TaskComplete;
  /// The card of the daily goals. Points of the pass fly to it.
  Ref<SceneObject> uI_NewDailyTask;
  /// The cards in the order of the strip.
  std::vector<Ref<UI_TaskItem>> currentTaskList;
  /// Whether the cards are created because the screen opens.
  bool firstEnter = false;
  std::string RewardBoxName;
  Ref<SceneObject> saveRewardBoxItem;
  /// The kind of the board when the reward box was last updated.
  MergeLevelType lastLevelType = MergeLevelType::none;
  /// Whether an item is flying from the reward box to the board.
  bool isClickRewardBox = false;

  // --- Buttons, offers and effects --------------------------------------------------------

  Ref<Button> btn_Close, btn_OpenStore, btn_openShop, btn_openTask;
  /// Shows the number of items in the storage bag and the number of its slots.
  Ref<Text> t_StoreCount;
  /// The strip of stored items, shown on the info bar while nothing is selected.
  Ref<SceneObject> StoreStrip;
  /// Shows on the close button that a task of the story can be done in town.
  Ref<SceneObject> go_CloseTips;
  Ref<SceneObject> go_taskconum;
  Ref<Text> text_taskconum;
  Ref<Particles> effect_Store;
  Ref<Particles> effect_MergeAbove;
  bool isShowAboveEffect = false;
  Ref<SceneObject> mergeEffect;
  /// The finger that shows what to do: moving, lifted and pressing.
  Ref<SceneObject> go_finger_move, go_finger_up, go_finger_down;
  Tween tutor_move;
  float updateTimeInterval = 0;
  /// Raised when the screen has closed.
  static inline RunState<Multicast<>> onEnterAndRefreshRedPointState;

  // --- The panel --------------------------------------------------------------------------

  void OnInitUI() override;
  Routine OnShowUI() override;
  Routine OnHideUI() override;
  void OnFrame() override;
  void OnLateFrame() override;

  /// Returns to the town.
  void OnBtnCloseClick();
  /// Hides the buttons that hand in orders. Called when the player hands in one of them.
  void HideAllTaskItemFinishBtn();
  void F_OpenStoreViewClick();
  /// Moves the first item of the reward box to a free cell, or into the album if it is a card.
  void TryMoveItemToMapByClick();
  /// Keeps the item from giving something without a tap for `seconds`.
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
  /// Fits the strip of orders to the height of the screen. On a long phone, the customers are larger.
  void FitOrders();
  /// Opens the boxes whose player level has been reached, since the player may have gained levels in town.
  Routine OpenReachedBoxes();
  /// Updates the strip of stored items. Only the main board has bags.
  void RefreshStoreStrip();
  /// Lets the button run the action, except while an order is handed in.
  void Bind(const Ref<Button>& button, std::function<void(UIPanel_Merge&)> action);
  void OpenShop();
  void OpenTaskList();
  void OnMapDataChange() { isMapChanged_ = true; }
  Routine SortItemViews();
  void OnItemCame(const std::shared_ptr<MergeItemData>& item);
  void OnCoinsChanged(int32_t /*amount*/) { CheckStoryTask(); }
  /// Shows whether a task of the story can be done in town.
  void CheckStoryTask();
  /// Whether a tutorial can start: nothing covers the board, and no order is being handed in.
  bool CanTeach() const;
  /// Starts the tutorial that leads new players to the town once they can do a task there.
  void LeadToTown();
  /// Starts the tutorial that explains the reward box.
  void TeachRewardBox();

  void ShowFirstReward(const std::string& name);
  void TakeCard(const std::string& levelName, const std::string& name);
  /// Removes the item from the reward box and shows the next one.
  void TakeOut(const std::string& levelName, const std::string& name);

  /// Shows one of the three fingers at a position in the world. Null hides all of them.
  void ShowFinger(const Ref<SceneObject>& finger, Vec2 place);
  /// Binds the buttons of the info bar.
  void InitInfoBar();
  /// Called once a second to update the countdowns of the info bar.
  void UpdateInfoBar();

  MapEntries offers_{MapEntry::Screen::Board};
  IconSlot showTip_Icon_;
  /// Blocks the buttons of the info bar for a moment after a tap. The buttons replace each other, so a double
  /// tap on "Unlock" would otherwise pay for an item and then sell it.
  TapRest barRest_;
  /// Whether the bag has changed since the strip was filled.
  bool isStoreChanged_ = false;
  /// Whether the board has changed in this frame. The orders are updated once for all changes.
  bool isMapChanged_ = false;
  /// How much higher the screen is than that of a short phone.
  float moreHeight_ = 0;
  /// Size of the strip of orders on a short phone.
  Vec2 stripOfShortPhone_{0, 0};
  /// Whether `LeadToTown` or `TeachRewardBox` has a tutorial to start as soon as `CanTeach` returns true.
  bool leadsToTown_ = false, teachesBox_ = false;
};

}  // namespace tansy
