#pragma once

#include <cstdint>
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

/// The board's screen, a part of the core interface that stays for the whole run. Showing it
/// opens the board, hiding it saves and closes the board. Around the cells lie the strip of
/// orders with the reward box and the story's card, the info bar of the selected item, and the
/// buttons that lead elsewhere; the rules reach all that through `UIMergeBase`.
class UIPanel_Merge : public UIMergeBase {
 public:
  // --- The info bar -----------------------------------------------------------------------

  /// Holds the picture of the selected item.
  Ref<Node> showTip_ItemBg;
  Ref<Text> showTip_Time;
  Ref<Text> showTip_ItemName;
  /// On the pill beside the name.
  Ref<Text> showTip_State;
  Ref<Text> showTip_ItemDescribe;
  Ref<ShowItemInfo> btn_ItemTips;
  /// Holds the buttons below.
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
  /// The next cooldown ends for nothing.
  bool isTutorialFreeClearCD = false;
  int32_t ClearCDGemCost = 0;
  /// Seconds that the last ad took off a cooldown.
  int32_t adReduceTime = 9000;
  /// Ends of the selected item's life and cooldown, while their buttons show.
  DateTime BubbleDieTime = DateTime::Min;
  DateTime ChargeOverTime = DateTime::Min;
  /// The item just sold, while the sale can be taken back.
  std::shared_ptr<MergeItemData> lastSellItemData;

  // --- The strip of orders ----------------------------------------------------------------

  Ref<ScrollView> taskScrollview;
  Ref<Rect> grid_Task;
  /// Behind the customers, where a long phone has room for it.
  Ref<SceneObject> Village;
  Ref<SmoothTweenScrollRectExtend> smoothTweenTask;
  /// The reward box: items fly there.
  Ref<Button> btn_spawn;
  Ref<SmoothTweenItem> smoothTweenItem_Spawn;
  /// How many items wait in it.
  Ref<Text> t_LeftSpawn;
  /// Holds the picture of the first one.
  Ref<Node> spawnItemRoot;
  /// Tells that a task of the story can be built.
  Ref<Button> Btn_TaskComplete;
  Ref<SmoothTweenItem> smoothTweenItem_TaskComplete;
  /// Shows the goals of the day; points of the pass fly there.
  Ref<SceneObject> uI_NewDailyTask;
  /// The cards in the order of the strip.
  std::vector<Ref<UI_TaskItem>> currentTaskList;
  /// The cards are made while the screen comes.
  bool firstEnter = false;
  std::string RewardBoxName;
  Ref<SceneObject> saveRewardBoxItem;
  /// At the last look into the reward box.
  MergeLevelType lastLevelType = MergeLevelType::none;
  /// An item flies from the reward box to the board.
  bool isClickRewardBox = false;

  // --- Buttons, offers and effects --------------------------------------------------------

  Ref<Button> btn_Close, btn_OpenStore, btn_openShop, btn_openTask;
  /// How full the storage bag is.
  Ref<Text> t_StoreCount;
  /// What is in it lies on the info bar while nothing is selected.
  Ref<SceneObject> StoreStrip;
  /// On the close button: a task of the story can be built in town.
  Ref<SceneObject> go_CloseTips;
  Ref<SceneObject> go_taskconum;
  Ref<Text> text_taskconum;
  Ref<Particles> effect_Store;
  Ref<Particles> effect_MergeAbove;
  bool isShowAboveEffect = false;
  Ref<SceneObject> mergeEffect;
  /// The finger that shows what to do: on its way, lifted, pressing.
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

  /// Back to town.
  void OnBtnCloseClick();
  /// While an order is handed in.
  void HideAllTaskItemFinishBtn();
  void F_OpenStoreViewClick();
  /// The first item of the reward box goes to a free cell; cards go into the album.
  void TryMoveItemToMapByClick();
  /// Keeps an item from giving by itself for a while.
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
  /// The longer the phone, the nearer the customers come.
  void FitOrders();
  /// The player may have risen a level in town.
  Routine OpenReachedBoxes();
  /// Only the main board has bags.
  void RefreshStoreStrip();
  void OpenShop();
  void OpenTaskList();
  void OnMapDataChange() { isMapChanged_ = true; }
  Routine SortItemViews();
  void OnItemCame(const std::shared_ptr<MergeItemData>& item);
  void OnCoinsChanged(int32_t /*amount*/) { CheckStoryTask(); }
  /// Tells when the player can build in town.
  void CheckStoryTask();
  /// The player looks at the board and has nothing else to do.
  bool CanTeach() const;
  // New players are led to town once they can build there, and shown what lies in the reward box.
  void LeadToTown();
  void TeachRewardBox();

  void ShowFirstReward(const std::string& name);
  void TakeCard(const std::string& levelName, const std::string& name);
  /// It has left the reward box, and the next one shows.
  void TakeOut(const std::string& levelName, const std::string& name);

  /// One of the three, at a place in the world; none hides them all.
  void ShowFinger(const Ref<SceneObject>& finger, Vec2 place);
  /// Binds the buttons of the info bar.
  void InitInfoBar();
  /// Its countdowns, once a second.
  void UpdateInfoBar();

  MapEntries offers_{MapEntry::Screen::Board};
  IconSlot showTip_Icon_;
  /// The buttons of the info bar take each other's place: who taps "Unlock" twice would pay for a
  /// thing and sell it.
  TapRest barRest_;
  /// The strip shows what was in the bag before.
  bool isStoreChanged_ = false;
  /// However often the board changes in a frame, the orders look at it once.
  bool isMapChanged_ = false;
  /// How much longer the screen is than a short phone's, and the strip as it fits there.
  float moreHeight_ = 0;
  Vec2 stripOfShortPhone_{0, 0};
  /// Lessons that wait until the board can teach.
  bool leadsToTown_ = false, teachesBox_ = false;
};

}  // namespace tansy
