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

/// The rules of the board: what drops, taps and time do to its items. A component of the board's screen, and
/// the current controller while this screen is open. The rules change the data first; views follow if there
/// are any. Without `mapRoot` there are no views.
/// Operations that may remove an item from a list or end the selection take the item by value, to keep it
/// alive.
class MergeController : public BoardOnScreen {
 public:
  using Cell = Osprey::IntVector2;
  using ItemRef = std::shared_ptr<MergeItemData>;

  /// Null while no board is shown.
  static inline RunState<Ref<MergeController>> CurrentController;
  /// The last player level at which a finger shows what to do.
  static constexpr int32_t tipCloseLv = 3;

  Ref<UIMergeBase> uiMergeBase;
  int32_t gridXCount = 7;
  int32_t gridYCount = 9;
  /// The side length of a cell, in units of `mapRoot`.
  int32_t gridWidth = 150;
  /// Templates for cells that the screen's template doesn't contain yet. They are used in turn.
  std::vector<Ref<MergeGrid>> gridprefabList;
  /// Parent of item views while they are dragged or fly. It is drawn above all other views.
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
  bool hasItemDragging = false;
  /// Whether the last sale can still be undone.
  bool isRevoking = false;
  /// Whether a `giftbuff` item on the board makes orders pay more.
  bool hasExtraRewardBuff = false;
  DateTime giftbuffDieTime;
  /// Whether the screen shows a finger that points at something.
  bool IsTutoring = false;
  /// Whether the energy shop has to open when the offer for new players closes.
  bool NeedShowNoEnergy = false;

  /// `mergeNum`: number of merges. `lastMergeNum`: how many of them have been reported to analytics.
  int32_t mergeNum = 0, lastMergeNum = 0;
  /// `produceNum`: number of outputs from generators. `lastProduceNum`: how many of them have been reported
  /// to analytics.
  int32_t produceNum = 0, lastProduceNum = 0;

  /// Read access to the fields above. Unused by this game.
  int32_t GridXCount() const { return gridXCount; }
  int32_t GridYCount() const { return gridYCount; }
  int32_t GridWidth() const { return gridWidth; }
  Ref<Node> DragPanelTran() const { return dragPanelTran; }
  Ref<Node> MapRoot() const { return mapRoot; }
  Ref<Node> StoreTrans() const { return storeTrans; }
  Ref<Node> RewardBoxTrans() const { return rewardBoxTrans; }

  // --- The open board -------------------------------------------------------------------

  void SetMergeSystem(Ref<UIMergeBase> screen);
  /// Creates the views of the open board.
  void InitMapInfo();
  /// Removes items and bubbles whose time ended while the board was closed, and updates the effects of buffs.
  void SettleTimePassed();
  /// Removes the views of the board and resets `CurrentController`.
  void CleanMap() override;
  void ShowAnew() override;
  Vec3 PlaceOfView(const MergeItemData& item) const override;
  void RemoveView(const ItemRef& item) override;
  Vec3 PlaceOfBags() const override;
  /// Closes the board and returns to the town.
  void HideMergeUI();

  // --- Cells ------------------------------------------------------------------------------

  /// Finds the cell at a point in the world. Returns false and the cell (0, 0) for a point outside the board.
  bool ConvertLocalPositionToGrid(Vec3 worldPos, Cell& cell) const;
  /// Finds a free cell near `start` by searching growing squares around it. If the board is full, returns
  /// false and the cell (0, 0).
  bool TryGetNearEmptyGrid(Cell start, Cell& cell) const;
  /// Finds a free cell near `start`. If the board is full and `showTips` is true, shows a tip at `start`.
  bool TryGetNearEmptyGrid(Cell start, Cell& cell, bool showTips) const;
  /// Finds a free cell near `start`. If the board is full, shows a tip at `showTextPos`.
  bool TryGetNearEmptyGrid(Cell start, Cell& cell, Vec3 showTextPos) const;
  /// Finds a free cell: `start` itself or a neighbour. If `bySide` is true, diagonal neighbours don't count.
  bool TryGetEmptyGridAround(Cell start, Cell& cell, bool bySide) const;

  // --- New items ----------------------------------------------------------------------------

  /// Creates an item on the cell, replacing the one that is there. If `showEffect` is true, the new item is
  /// selected.
  bool CreateItem_InGridDirectly(const std::string& prefabName, Cell cell, bool showEffect);
  /// Creates an item that flies to the cell. If `inbubbleSecond` is at least 1, the item is in a bubble for
  /// this many seconds. Returns false if the item or the cell doesn't exist.
  bool CreateItem_FlyToGrid(const std::string& prefabName, Vec3 fromWorldPos, Cell toGrid,
                            int32_t inbubbleSecond, bool isLocked, bool selected, bool deafaultJump);
  /// Creates the view of an item that is on the board.
  Ref<MergeItem> CreateItem_WithData(const ItemRef& item);
  /// Puts an item from a bag on the cell. The caller removes it from the bag.
  bool CreateItem_ByClickStoreItem(ItemRef item, Vec3 endWorldPos, Cell cell, bool showFlight);
  void StorePackUIReturnMap(Cell cell, ItemRef item);
  void ContainerPackUIReturnMap(Cell cell, ItemRef item);
  void ToolsPackUIReturnMap(Cell cell, ItemRef item);
  void RemoveItemFromStore(ItemRef item);
  /// Removes the item from the storage bag. Sets `slot` to the index that the item had, or to -1 if it was
  /// the last one or wasn't in the bag.
  void RemoveItemFromStore(ItemRef item, int32_t& slot);

  // --- The selection ------------------------------------------------------------------------

  void SetCurrentSelectData(const ItemRef& item);
  void ShowWithTween_BoxSelected(Vec3 worldPos, std::function<void()> completeCallBack, bool needFirstShrink,
                                 float delay);
  void HideWithTween_BoxSelected();
  void StopTween_BoxSelected();
  void SelectBoxBreathEffect();
  /// Removes the selected item from the board. It stays selected, so that the sale can be undone.
  void SellSelectedItem();
  /// Unused by this game.
  bool IsRevoking() const { return isRevoking; }

  // --- Drops ----------------------------------------------------------------------------------

  /// Applies the drop of an item on a cell: a move, a merge, the use of a tool, feeding or a swap. If none of
  /// these is possible, the item flies back.
  void TryMergeItem(Ref<MergeItem> draggingItem, Cell end);
  void TryMergeItem(ItemRef dragged, Cell end);
  /// Replaces the item on the cell with the item that two items like `itemData` merge into. Returns false if
  /// they don't merge. Unused by this game.
  bool MergeTwoItem(ItemRef itemData, Cell end, Vec3 endGridWorldPos);
  void SplitItem(const ItemRef& itemData, Cell end, Vec3 endGridWorldPos);
  /// Opens the boxes on the four cells beside `cell`, unless they require a higher player level.
  void OpenNearBox(Cell cell);
  /// Applies the drop of an item from the storage bag. Returns false if the item stays in the bag.
  bool TryMergeItemFromStore(ItemRef stored, Cell end);
  /// Marks the item on the board with which the dragged item would merge, or which would eat it.
  void MoveAboveMergeItem(Ref<MergeItem> draggingItem);
  /// Marks the item at `end` if an item dragged from the storage bag would merge with it or be eaten by it.
  void MoveAboveMergeItem(const ItemRef& stored, Cell end);
  void RefreshMergeAboveEffectClear();

  // --- Taps -----------------------------------------------------------------------------------

  /// Called when the player taps the selected item. Uses the item according to its category.
  void OnClickSelectItem(ItemRef selectItemData);
  /// Whether the tool bag has a slot for the item.
  static bool IsTool(const MergeItemData& item);
  /// Creates one output of the selected generator. Calls `completion`, which uses up a charge, after the
  /// output has found a place.
  void SpawnRandomItem_WithClick(Ref<MergeItem> clickItem, const std::function<void()>& completion,
                                 bool isLocked);
  void SpawnRandomItem_ByChest(Ref<MergeItem> clickItem, const std::function<void()>& completion);
  /// Returns whether the player has `count` energy. If not and `showUI` is true, opens an offer of energy.
  bool CanAffordEnergy(bool showUI, int32_t count);
  /// Adds `count` to the saved amount of energy that the player has spent on the main board. Ignores other
  /// boards.
  void TrickEnergyExertion(int32_t count);
  void ShowTimeBoosterEffect(Cell cell);
  /// Opens the dress-up event if it is running. Otherwise the portal disappears and gives the player a coin.
  void UsePortal(const ItemRef& item);

  // --- Bubbles ----------------------------------------------------------------------------------

  /// Creates an item in a bubble that floats over the board until its time is over. Unused by this game.
  void CreateBubbleItem(const std::string& prefabName, int32_t inbubbleSecond, Vec3 fromWorldPos);
  /// Shows a saved bubble. If its time is over, grants the reward that it leaves behind instead and returns
  /// true; the caller then has to remove the bubble.
  bool CreateBubbleItemByLocalData(const ItemRef& bubble);
  /// Removes the bubble from the board and ends its selection. Returns false if it was removed before.
  bool TakeOutBubble(ItemRef bubble);
  /// Puts the content of a bubble on a free cell near the position, or into the reward box if the board is
  /// full. Returns the name of an item that went into the reward box, otherwise an empty string.
  std::string DropFromBubble(const std::string& prefabName, Vec3 worldPos, bool selected);

  // --- Time and levels --------------------------------------------------------------------------

  /// Whether the player can start to open a box. Only one box can be opening at a time.
  static bool isCanOpenBox();
  /// Creates an output if the item gives something without taps and has a charge for it. Called up to once a
  /// second.
  void GiveByItself(const ItemRef& item);
  void EndIfItsTimeIsOver(const ItemRef& item);
  /// Opens the boxes for which the player's level is high enough. Returns whether there were any.
  bool RefreshOpenBoxLimitGrid();
  void AddEvent_CreateItem();
  void CheckHasNoCDBuff();
  void CheckHasExtraOrderRewardBuff();
  void OnFrame() override;
  /// Redraws the marks on the cells, once for all changes of the frame.
  void OnLateFrame() override;
  /// Restarts the countdown to the next hint at two items that can merge.
  void ResetTipCountDown() { countDownTime = 0; }
  /// At low player levels, shows a finger that points at what to do next. `startPos` and `endPos` are the
  /// positions of two items that can merge. If they are equal, there is no such pair.
  void ChickTutorTips(Vec3 startPos, Vec3 endPos);
  void TryStopTutorTips();
  /// Stops the hint animation on all items of the same template as `item`.
  void TryKillMergeTween(const ItemRef& item);

  // --- Requests from other classes ----------------------------------------------------------------

  /// Sorts the views: a higher layer is drawn above a lower one, and within a layer, lower rows above upper
  /// ones.
  void RefreshMergeItemByChangeItem();
  /// Redraws the marks of tasks on the items.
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
  /// Reports the merges and outputs since the last report to analytics.
  void CommitByQuitGame();

  HAS_MEMBERS(MergeController)

 private:
  struct Drop;

  static std::shared_ptr<MergeMapData> Board();
  static ItemRef ItemAt(Cell cell);
  /// Returns a new list of the items on the board, since a change of an item may change the board's own list.
  static std::vector<ItemRef> ItemsOnBoard();
  static bool IsFreeCell(Cell cell);
  /// Returns the position of the cell's view; zero if it has none.
  static Vec3 PlaceOf(Cell cell);
  static Vec3 PlaceOf(const ItemRef& item);
  static void ShowTip(const std::string& term, Vec3 worldPos);
  static void GiveBackView(const ItemRef& item, bool cycle = false);

  void BuildCells();
  /// Creates the item's view at a position in the world. Returns null without `mapRoot`.
  Ref<MergeItem> MakeView(const ItemRef& item, Vec3 worldPos);
  void Bind(Ref<MergeItem> view, const ItemRef& item, Vec3 worldPos);
  void ReturnToBoard(Cell cell, ItemRef item, void (MergeMapData::*takeOut)(const ItemRef&));

  // Each of these functions handles one possible result of a drop, such as a merge. Returns false if the drop
  // doesn't have this result.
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
  /// Removes the item. If the table names a successor, creates it on the same cell.
  void RemoveUsedUp(const ItemRef& item);
  void TakeFromBoard(const ItemRef& item);
  /// Removes the selected item from the board and ends the selection.
  void UseUp(const ItemRef& item);
  static void Reward(const std::vector<MergeRewardItem>& rewards, const std::string& reason, Vec3 worldPos,
                     const std::string& levelName);

  void Tick();
  void End(const ItemRef& item, const std::string& successor);
  void CatchUpCharges(const ItemRef& item);

  void ShowBubble(const ItemRef& item, Vec3 worldPos);
  void SettleBubble(const MergeRewardItem& content);
  /// Gives a currency to the player immediately, or puts an item into the reward box. Returns the name of an
  /// item that went into the reward box, otherwise an empty string.
  std::string PayOrKeep(const MergeRewardItem& content, Vec3 worldPos);

  void OnMarksChanged() { hasOldMarks_ = true; }
  void OnItemCame(const ItemRef& item);
  /// Returns an item of the category whose time isn't over, or nullptr.
  static ItemRef FindBuff(MergeItemCategoryType category);
  /// Returns when the buff on the board ends, or nullopt if there is none. Sets a timer that calls `check` at
  /// that time.
  std::optional<DateTime> EndOfBuff(MergeItemCategoryType category, void (MergeController::*check)());

  void HintMerge();

  bool hasOldMarks_ = false;
  float secondsSinceTick_ = 0;
  float countDownTime = 0;
  /// The items that were on the board when the last hint was searched.
  std::vector<ItemRef> itemList;
  /// The first of the two items at which the last hint pointed.
  ItemRef HintItemData;
  bool hasAddEvent_CreateItem = false;
  float commitCountDownTime = 600;
  Tween selectBoxSequence;
  Tween breachBoxSequence;
};

}  // namespace tansy
