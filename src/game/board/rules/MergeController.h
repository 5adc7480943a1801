#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "base/DateTime.h"
#include "base/RunState.h"
#include "base/Vectors.h"
#include "engine/core/Component.h"
#include "engine/tween/Tween.h"
#include "game/board/items/MergeItemTypes.h"
#include "game/board/record/BoardOnScreen.h"
#include "sdk/foundation/util/IntVector2.h"

namespace tansy {

class CanvasGroup;
class MergeGrid;
class MergeItem;
class MergeItemData;
class MergeMapData;
class UIMergeBase;
struct AudioClipData;
struct AudioClipSO;
struct MergeRewardItem;

/// The rules of the board: what happens to items when the player drops or taps them, and as time passes. A
/// component of the board's screen. While this screen is open, `CurrentController` refers to the component.
/// The rules change the data of the board first and then the views. Without `mapRoot`, as in tests, there are
/// no views.
///
/// Functions that may remove an item from a list or end the selection take the item by value, so that it
/// isn't destroyed while they run.
class MergeController : public BoardOnScreen {
 public:
  using Cell = Osprey::IntVector2;
  using ItemRef = std::shared_ptr<MergeItemData>;

  /// The controller of the board on the screen; null if no board is shown.
  static inline RunState<Ref<MergeController>> CurrentController;
  /// Up to this player level, a finger on the screen shows the player what to do next.
  static constexpr int32_t tipCloseLv = 3;

  Ref<UIMergeBase> uiMergeBase;
  int32_t gridXCount = 7;
  int32_t gridYCount = 9;
  /// The side length of a cell, in units of `mapRoot`.
  int32_t gridWidth = 150;
  /// Templates for the views of cells, used in turn, so that neighbouring cells can look different. Not used
  /// for cells whose views are already part of the screen's template.
  std::vector<Ref<MergeGrid>> gridprefabList;
  /// Parent of the views of items that are being dragged or are flying. Drawn above all other views of the
  /// board.
  Ref<Node> dragPanelTran;
  /// Parent of the items' views. Its origin is the middle of the board.
  Ref<Node> mapRoot;
  Ref<Node> gridRoot;
  Ref<Node> bubbleRoot;
  Ref<Node> storeTrans;
  Ref<Node> rewardBoxTrans;
  /// The frame around the selected item.
  Ref<CanvasGroup> selectBox;

  ItemRef currentSelectItemData;
  /// Whether the selected item has just come out of the strip of stored items. The strip then stays, so that
  /// the player can take out the next item.
  bool isFromStrip = false;
  bool hasItemDragging = false;
  /// Whether the player can still undo their last sale. During this time, generators only give items when
  /// they are tapped. Otherwise, an item could take the cell of the sold one.
  bool isRevoking = false;
  /// Whether orders pay more, because a `giftbuff` item is on the board.
  bool hasExtraRewardBuff = false;
  DateTime giftbuffDieTime;
  /// Whether the screen shows a picture of a finger that points at the button to tap next.
  bool IsTutoring = false;
  /// Whether the player has run out of energy and sees the special offer for new players. If they close the
  /// offer without taking it, the shop for energy opens.
  bool NeedShowNoEnergy = false;

  /// `mergeNum`: number of merges since the app was started. `lastMergeNum`: how many of them have been
  /// reported to analytics.
  int32_t mergeNum = 0, lastMergeNum = 0;
  /// `produceNum`: number of items that generators have given for taps since the app was started.
  /// `lastProduceNum`: how many of them have been reported to analytics.
  int32_t produceNum = 0, lastProduceNum = 0;

  /// The functions up to `RewardBoxTrans` only return the fields above. Unused by this game.
  int32_t GridXCount() const { return gridXCount; }
  int32_t GridYCount() const { return gridYCount; }
  int32_t GridWidth() const { return gridWidth; }
  Ref<Node> DragPanelTran() const { return dragPanelTran; }
  Ref<Node> MapRoot() const { return mapRoot; }
  Ref<Node> StoreTrans() const { return storeTrans; }
  Ref<Node> RewardBoxTrans() const { return rewardBoxTrans; }

  // --- The open board -------------------------------------------------------------------

  /// Sets the screen to which this component belongs, and makes the component the current controller. Call it
  /// before all other functions.
  void SetMergeSystem(Ref<UIMergeBase> screen);
  /// Creates the views of the cells and items of the open board.
  void InitMapInfo();
  /// Removes items and bubbles whose time ended while the board was closed. Creates the views of the other
  /// bubbles, and updates the effects of buffs.
  void ApplyTimeAway();
  /// Removes the views of all items and bubbles, and sets `CurrentController` to null.
  void CleanMap() override;
  void ShowAnew() override;
  Vec3 PlaceOfView(const MergeItemData& item) const override;
  void RemoveView(const ItemRef& item) override;
  Vec3 PlaceOfBags() const override;
  /// Closes the board and returns to the town.
  void HideMergeUI();

  // --- Cells ------------------------------------------------------------------------------

  /// Finds the cell at a point in the world. If the point is outside the board, returns false and sets `cell`
  /// to (0, 0).
  bool ConvertLocalPositionToGrid(Vec3 worldPos, Cell& cell) const;
  /// Finds a free cell near `start` by searching growing squares around it. If the board is full, returns
  /// false and sets `cell` to (0, 0).
  bool TryGetNearEmptyGrid(Cell start, Cell& cell) const;
  /// Finds a free cell near `start`. If the board is full and `showTips` is true, shows a message about it at
  /// `start`.
  bool TryGetNearEmptyGrid(Cell start, Cell& cell, bool showTips) const;
  /// Finds a free cell near `start`. If the board is full, shows a message about it at `showTextPos`.
  bool TryGetNearEmptyGrid(Cell start, Cell& cell, Vec3 showTextPos) const;
  /// Finds a free cell: `start` itself or one of the cells around it. If `bySide` is true, ignores the
  /// diagonal neighbours.
  bool TryGetEmptyGridAround(Cell start, Cell& cell, bool bySide) const;

  // --- New items ----------------------------------------------------------------------------

  /// Creates an item on the cell. If another item is there, it is replaced, but the caller has to remove its
  /// view. If `showEffect` is true, the new item is selected. Returns false if the item or the cell doesn't
  /// exist.
  bool CreateItem_InGridDirectly(const std::string& prefabName, Cell cell, bool showEffect);
  /// Creates an item on the cell `toGrid`, whose view flies there from `fromWorldPos`. If `inbubbleSecond` is
  /// at least 1, the item is in a bubble for this many seconds. `selected`: whether to select the item.
  /// `deafaultJump`: whether the arc of its flight always has the same height; otherwise, the arc is higher
  /// the farther the item flies. Returns false if the item or the cell doesn't exist.
  bool CreateItem_FlyToGrid(const std::string& prefabName, Vec3 fromWorldPos, Cell toGrid,
                            int32_t inbubbleSecond, bool isLocked, bool selected, bool deafaultJump);
  /// Creates the view for an item that is already on a cell of the board.
  Ref<MergeItem> CreateItem_WithData(const ItemRef& item);
  /// Puts an item from a bag on the cell and selects it. The caller has to remove the item from the bag.
  /// The item's view appears at `endWorldPos`. If `showFlight` is true, it flies from there to the cell.
  /// Otherwise, it stays there, so pass the position of the cell. Returns false if the cell doesn't exist.
  bool CreateItem_ByClickStoreItem(ItemRef item, Vec3 endWorldPos, Cell cell, bool showFlight);
  /// The next three functions move an item to a free cell and select it. They take it from the storage bag,
  /// the container bag or the tool bag. If the cell isn't free, they do nothing.
  void StorePackUIReturnMap(Cell cell, ItemRef item);
  void ContainerPackUIReturnMap(Cell cell, ItemRef item);
  void ToolsPackUIReturnMap(Cell cell, ItemRef item);
  void RemoveItemFromStore(ItemRef item);
  /// Removes the item from the storage bag. Sets `slot` to the index that the item had, so that it can be put
  /// back there. If the item was at the end of the bag or wasn't in the bag, sets `slot` to -1.
  void RemoveItemFromStore(ItemRef item, int32_t& slot);

  // --- The selection ------------------------------------------------------------------------

  void SetCurrentSelectData(const ItemRef& item);
  void ShowWithTween_BoxSelected(Vec3 worldPos, std::function<void()> completeCallBack, bool needFirstShrink,
                                 float delay);
  void HideWithTween_BoxSelected();
  void StopTween_BoxSelected();
  void SelectBoxBreathEffect();
  /// Removes the selected item from the board because the player sells it. The item stays selected, so that
  /// the sale can be undone.
  void SellSelectedItem();
  /// Whether the player can undo a sale or a deletion.
  bool IsRevoking() const { return isRevoking; }

  // --- Drops ----------------------------------------------------------------------------------

  /// Applies the drop of an item on a cell. If the cell is free, the item moves there. Otherwise, the
  /// dropped item merges with the item there, changes it as a tool, is eaten by it, or pushes it to another
  /// cell. If none of these is possible, the dropped item flies back.
  void TryMergeItem(Ref<MergeItem> draggingItem, Cell end);
  void TryMergeItem(ItemRef dragged, Cell end);
  /// Replaces the item on the cell `end` with the result of merging two items like `itemData`. Returns false
  /// if such items can't merge. Unused by this game.
  bool MergeTwoItem(ItemRef itemData, Cell end, Vec3 endGridWorldPos);
  void SplitItem(const ItemRef& itemData, Cell end, Vec3 endGridWorldPos);
  /// Opens the boxes on the four cells next to `cell`, as after a merge. Boxes that require a higher player
  /// level stay closed.
  void OpenNearBox(Cell cell);
  /// Applies the drop of an item from the storage bag on the cell `end`. Returns false if the item can't be
  /// placed or used there. It then stays in the bag.
  bool TryMergeItemFromStore(ItemRef stored, Cell end);
  /// While the player drags an item over the board, marks the item on the cell under it if the two would
  /// merge or if the item on the cell would eat the dragged one.
  void MoveAboveMergeItem(Ref<MergeItem> draggingItem);
  /// While an item is dragged out of the storage bag, marks the item at `end` if the two would merge.
  void MoveAboveMergeItem(const ItemRef& stored, Cell end);
  void RefreshMergeAboveEffectClear();

  // --- Taps -----------------------------------------------------------------------------------

  /// Called when the player taps the selected item. Uses the item according to its category.
  void OnClickSelectItem(ItemRef selectItemData);
  /// Returns whether the item is a tool that can be put into the tool bag.
  static bool IsTool(const MergeItemData& item);
  /// Makes the selected generator give an item, which flies from `clickItem`, the generator's view, to a free
  /// cell. Then calls `completion`, in which the caller reduces the number of items that the generator has
  /// stored. Gives nothing if the board is full or the player doesn't have enough energy. `isLocked`: whether
  /// the new item is locked.
  void SpawnRandomItem_WithClick(Ref<MergeItem> clickItem, const std::function<void()>& completion,
                                 bool isLocked);
  /// Like `SpawnRandomItem_WithClick`, but for items whose second category is `chest`. They give gems or
  /// energy instead of items.
  void SpawnRandomItem_ByChest(Ref<MergeItem> clickItem, const std::function<void()>& completion);
  /// Returns whether the player has at least `count` energy. If not and `showUI` is true, opens a panel where
  /// they can get energy.
  bool CanAffordEnergy(bool showUI, int32_t count);
  /// Adds `count` to the saved total of energy that the player has spent on the main board. Does nothing on
  /// other boards.
  void TrickEnergyExertion(int32_t count);
  void ShowTimeBoosterEffect(Cell cell);
  /// Called when the player taps a portal. Opens the dress-up event if it is running. Otherwise, the portal
  /// disappears and gives the player a coin.
  void UsePortal(const ItemRef& item);

  // --- Bubbles ----------------------------------------------------------------------------------

  /// Creates an item in a bubble that floats over the board until its time is over. Unused by this game.
  void CreateBubbleItem(const std::string& prefabName, int32_t inbubbleSecond, Vec3 fromWorldPos);
  /// Creates the view of a saved bubble. If the bubble's time is already over, instead grants the reward that
  /// it leaves behind and returns true; the caller then has to remove the bubble from the board.
  bool CreateBubbleItemByLocalData(const ItemRef& bubble);
  /// Removes the bubble from the board and, if it is selected, ends the selection. Returns false if the
  /// bubble was already removed.
  bool TakeOutBubble(ItemRef bubble);
  /// Puts the item from a bubble on a free cell near `worldPos`, or into the reward box if the board is full.
  /// Returns the name of an item that went into the reward box, otherwise an empty string.
  std::string DropFromBubble(const std::string& prefabName, Vec3 worldPos, bool selected);

  // --- Time and levels --------------------------------------------------------------------------

  /// Returns whether the player can start to open a box. They can't while another box is opening.
  static bool isCanOpenBox();
  /// If the item is a generator that can give something without a tap now, creates this output on a cell near
  /// it. Called about once a second.
  void SpawnWithoutTap(const ItemRef& item);
  void EndIfItsTimeIsOver(const ItemRef& item);
  /// Opens all boxes whose required level the player has reached. Returns whether there were any.
  bool RefreshOpenBoxLimitGrid();
  void AddEvent_CreateItem();
  void CheckHasNoCDBuff();
  void CheckHasExtraOrderRewardBuff();
  void OnFrame() override;
  /// Updates the marks on the cells at the end of the frame, once for all changes.
  void OnLateFrame() override;
  /// Restarts the time after which a hint shows the player two items that can merge.
  void ResetTipCountDown() { countDownTime = 0; }
  /// At low player levels, shows a finger that points at what the player should do next, such as handing in
  /// an order. If there is nothing else to do, the finger shows the merge of the two items at `startPos` and
  /// `endPos`. If no items can merge, pass two equal positions.
  void ChickTutorTips(Vec3 startPos, Vec3 endPos);
  void TryStopTutorTips();
  /// Stops the animation that hints at a possible merge, on all items with the same template name as `item`.
  void TryKillMergeTween(const ItemRef& item);

  // --- Requests from other classes ----------------------------------------------------------------

  /// Sets the order in which the views of items are drawn. Items with a higher `Hierarchy` cover those with a
  /// lower one. If the `Hierarchy` is equal, an item covers the items in the rows above it.
  void RefreshMergeItemByChangeItem();
  /// Updates the marks on items that tasks and other features need.
  void RefreshMergeItemByCompleteTask();
  void CheckNewOrderOnGetNewItem(const std::string& newItemName);
  void FixSellItem();
  void RefreshRewardBox();
  void RefreshTaskTween();
  void RefreshBottomStore();
  void OnBagDataChange();
  void RefreshMergeTasks();

  void TryCommitMergeCount();
  void TryCommitProduceCount();
  /// Called when the player quits the game. Reports to analytics the merges and the taps on generators that
  /// haven't been reported yet.
  void CommitByQuitGame();

  HAS_MEMBERS(MergeController)

 private:
  struct Drop;

  static std::shared_ptr<MergeMapData> Board();
  static ItemRef ItemAt(Cell cell);
  /// Returns a copy of the list of items on the board. Callers can iterate over it while they add or remove
  /// items.
  static std::vector<ItemRef> ItemsOnBoard();
  static bool IsFreeCell(Cell cell);
  /// Returns the position of the cell's view in the world; (0, 0, 0) if it has none.
  static Vec3 PlaceOf(Cell cell);
  static Vec3 PlaceOf(const ItemRef& item);
  static void ShowTip(const std::string& term, Vec3 worldPos);
  static void ReleaseView(const ItemRef& item, bool cycle = false);

  void BuildCells();
  /// Creates the item's view at a position in the world. Returns null if `mapRoot` is null, as in tests.
  Ref<MergeItem> MakeView(const ItemRef& item, Vec3 worldPos);
  void InitView(Ref<MergeItem> view, const ItemRef& item, Vec3 worldPos);
  void ReturnToBoard(Cell cell, ItemRef item, void (MergeMapData::*takeOut)(const ItemRef&));

  // The following functions each handle one possible result of a drop, such as a merge. They return false and
  // do nothing if the drop doesn't have this result.
  bool Merge(const Drop& drop);
  bool Split(const Drop& drop);
  bool Feed(const Drop& drop);
  bool Unlock(const Drop& drop);
  bool Upgrade(const Drop& drop);
  bool Downgrade(const Drop& drop);
  bool Swap(const Drop& drop);
  void ReturnToCell(const ItemRef& item, bool showSelect = true);
  void MergeInto(const ItemRef& itemData, const std::string& output, Cell end, Vec3 endGridWorldPos);
  void FlyNear(const std::string& prefabName, Cell start, Vec3 fromWorldPos, int32_t inbubbleSecond = 0);

  void PutIntoToolBag(const ItemRef& item);
  void UseGenerator(const ItemRef& item);
  /// Removes an item that can't give anything any more. If its definition has a `DieCreatePrefab`, another
  /// item appears on the same cell.
  void RemoveUsedUp(const ItemRef& item);
  void TakeFromBoard(const ItemRef& item);
  /// Called when the player has used an item. Removes the item from the board and ends the selection.
  void UseUp(const ItemRef& item);
  static void GrantRewards(const std::vector<MergeRewardItem>& rewards, const std::string& reason,
                           Vec3 worldPos, const std::string& levelName);

  void Tick();
  void ReplaceExpired(const ItemRef& item, const std::string& successor);
  void CatchUpCharges(const ItemRef& item);

  void ShowBubble(const ItemRef& item, Vec3 worldPos);
  void PlaceBubbleContent(const MergeRewardItem& content);
  /// Gives the player the content of a bubble: a currency immediately, an item through the reward box.
  /// Returns the name of an item that went into the reward box, otherwise an empty string.
  std::string GrantBubbleContent(const MergeRewardItem& content, Vec3 worldPos);

  void OnMarksChanged() { hasOldMarks_ = true; }
  void OnItemCame(const ItemRef& item);
  /// Returns a buff of this category that is on the board and whose time isn't over; nullptr if there is
  /// none.
  static ItemRef FindBuff(MergeItemCategoryType category);
  /// Returns when the effect of the buff on the board ends; nullopt if there is no buff of this category.
  /// Also sets a timer that calls `check` at this time.
  std::optional<DateTime> EndOfBuff(MergeItemCategoryType category, void (MergeController::*check)());

  void HintMerge();

  bool hasOldMarks_ = false;
  float secondsSinceTick_ = 0;
  float countDownTime = 0;
  /// The items that were on the board when `HintMerge` last looked for two that can merge.
  std::vector<ItemRef> itemList;
  /// The first of the two items that the last hint showed.
  ItemRef HintItemData;
  bool hasAddEvent_CreateItem = false;
  float commitCountDownTime = 600;
  Tween selectBoxSequence;
  Tween breachBoxSequence;
};

}  // namespace tansy
