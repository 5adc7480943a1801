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

/// The rules of the board: what a drop, a tap and time do to the items on it. Stands in the
/// board's screen and is the current one while that is open. Every rule changes the records
/// first; the views follow where there are any, and without `mapRoot` there are none.
/// What may take an item out of a list or end the selection holds the item itself.
class MergeController : public Component {
 public:
  using Cell = Osprey::IntVector2;
  using ItemRef = std::shared_ptr<MergeItemData>;

  /// None while no board is shown.
  static inline RunState<Ref<MergeController>> CurrentController;
  /// The last level at which a finger shows what to do.
  static constexpr int32_t tipCloseLv = 3;

  Ref<UIMergeBase> uiMergeBase;
  int32_t gridXCount = 7;
  int32_t gridYCount = 9;
  /// The side of a cell, in units of `mapRoot`.
  int32_t gridWidth = 150;
  /// Cells that the screen lacks are copies of these, in turn.
  std::vector<Ref<MergeGrid>> gridprefabList;
  /// Views on their way lie here, above the others.
  Ref<Node> dragPanelTran;
  /// Holds the views of the items. Its origin is the middle of the board.
  Ref<Node> mapRoot;
  Ref<Node> gridRoot;
  Ref<Node> bubbleRoot;
  Ref<Node> storeTrans;
  Ref<Node> rewardBoxTrans;
  /// The frame around the selected item.
  Ref<CanvasGroup> selectBox;

  ItemRef currentSelectItemData;
  bool hasItemDragging = false;
  /// The last sale can still be taken back.
  bool isRevoking = false;
  /// While a buff lives on the board, containers give without using up their charges.
  bool IsInNoCDTime = false;
  /// While one lives, orders pay more.
  bool hasExtraRewardBuff = false;
  DateTime giftbuffDieTime;
  /// The finger of the board's screen points at something.
  bool IsTutoring = false;
  /// The offer for new players is shown in place of the energy shop, which comes after it.
  bool NeedShowNoEnergy = false;

  /// Merges and outputs of generators, and how many of them analytics have.
  int32_t mergeNum = 0, lastMergeNum = 0;
  int32_t produceNum = 0, lastProduceNum = 0;

  int32_t GridXCount() const { return gridXCount; }
  int32_t GridYCount() const { return gridYCount; }
  int32_t GridWidth() const { return gridWidth; }
  Ref<Node> DragPanelTran() const { return dragPanelTran; }
  Ref<Node> MapRoot() const { return mapRoot; }
  Ref<Node> StoreTrans() const { return storeTrans; }
  Ref<Node> RewardBoxTrans() const { return rewardBoxTrans; }

  // --- The open board -------------------------------------------------------------------

  void SetMergeSystem(Ref<UIMergeBase> screen);
  /// Makes the views of the open board.
  void InitMapInfo();
  /// What ended while the board was closed: lives of items, bubbles, buffs.
  void SettleTimePassed();
  /// Gives them back; then no controller is the current one.
  void CleanMap();
  /// Back to the map.
  void HideMergeUI();

  // --- Cells ------------------------------------------------------------------------------

  /// (0, 0) and false beside the board.
  bool ConvertLocalPositionToGrid(Vec3 worldPos, Cell& cell) const;
  /// The free cell that comes first in squares that grow around the start; (0, 0) and false
  /// on a full board, which a tip tells when there is a place for it.
  bool TryGetNearEmptyGrid(Cell start, Cell& cell) const;
  bool TryGetNearEmptyGrid(Cell start, Cell& cell, bool showTips) const;
  bool TryGetNearEmptyGrid(Cell start, Cell& cell, Vec3 showTextPos) const;
  /// The cell itself or one right beside it.
  bool TryGetEmptyGridAround(Cell start, Cell& cell, bool bySide) const;

  // --- Items come in ------------------------------------------------------------------------

  /// Takes the place of what stands there. With `showEffect` it becomes the selection.
  bool CreateItem_InGridDirectly(const std::string& prefabName, Cell cell, bool showEffect);
  /// Below one second there is no bubble around it. False when it can't be there.
  bool CreateItem_FlyToGrid(const std::string& prefabName, Vec3 fromWorldPos, Cell toGrid,
                            int32_t inbubbleSecond, bool isLocked, bool selected, bool deafaultJump);
  /// The view of an item that stands on the board.
  Ref<MergeItem> CreateItem_WithData(const ItemRef& item);
  /// Whoever calls takes it out of the bag.
  bool CreateItem_ByClickStoreItem(ItemRef item, Vec3 endWorldPos, Cell cell, bool showFlight);
  void StorePackUIReturnMap(Cell cell, ItemRef item);
  void ContainerPackUIReturnMap(Cell cell, ItemRef item);
  void ToolsPackUIReturnMap(Cell cell, ItemRef item);
  void RemoveItemFromStore(ItemRef item);
  /// With the slot that it held; -1 for the last one.
  void RemoveItemFromStore(ItemRef item, int32_t& slot);

  // --- The selection ------------------------------------------------------------------------

  void SetCurrentSelectData(const ItemRef& item);
  void ShowWithTween_BoxSelected(Vec3 worldPos, std::function<void()> completeCallBack, bool needFirstShrink,
                                 float delay);
  void HideWithTween_BoxSelected();
  void StopTween_BoxSelected();
  void SelectBoxBreathEffect();
  /// It leaves the board and stays the selection, so that the sale can be taken back.
  void SellSelectedItem();
  bool IsRevoking() const { return isRevoking; }

  // --- Drops ----------------------------------------------------------------------------------

  /// What the drop of an item on a cell does: a move, a merge, the use of a tool, a meal or a
  /// swap. What none of them allows flies back.
  void TryMergeItem(Ref<MergeItem> draggingItem, Cell end);
  void TryMergeItem(ItemRef dragged, Cell end);
  /// What two of the item become, on that cell. False when they become nothing.
  bool MergeTwoItem(ItemRef itemData, Cell end, Vec3 endGridWorldPos);
  void SplitItem(const ItemRef& itemData, Cell end, Vec3 endGridWorldPos);
  /// The boxes at its sides, as far as the player's level allows.
  void OpenNearBox(Cell cell);
  /// A drop out of the storage bag. False when the item stays there.
  bool TryMergeItemFromStore(ItemRef stored, Cell end);
  /// Mark what the item under the finger would merge with.
  void MoveAboveMergeItem(Ref<MergeItem> draggingItem);
  void MoveAboveMergeItem(const ItemRef& stored, Cell end);
  void RefreshMergeAboveEffectClear();

  // --- Taps -----------------------------------------------------------------------------------

  /// The second tap on an item: it does what its category is for.
  void OnClickSelectItem(ItemRef selectItemData);
  /// Whether the tool bag has a place for it.
  static bool IsTool(const MergeItemData& item);
  /// One output of the selected generator. The completion takes its charge, once the output
  /// has found a place.
  void SpawnRandomItem_WithClick(Ref<MergeItem> clickItem, const std::function<void()>& completion,
                                 bool isLocked);
  void SpawnRandomItem_ByChest(Ref<MergeItem> clickItem, const std::function<void()>& completion);
  /// With `showUI` a player who can't is offered energy.
  bool CanAffordEnergy(bool showUI, int32_t count);
  /// Counts the energy that the main board has taken.
  void TrickEnergyExertion(int32_t count);
  void ShowTimeBoosterEffect(Cell cell);
  /// Leads to the dress-up event while that runs; else it pays a coin and is gone.
  void UsePortal(const ItemRef& item);

  // --- Bubbles ----------------------------------------------------------------------------------

  /// An item that floats over the board, on no cell, until its time is over.
  void CreateBubbleItem(const std::string& prefabName, int32_t inbubbleSecond, Vec3 fromWorldPos);
  /// True when its time was over: what it leaves behind has come, and the bubble is to go.
  bool CreateBubbleItemByLocalData(const ItemRef& bubble);
  /// It floats no more, and is no longer the selection. False when it had ended before.
  bool TakeOutBubble(ItemRef bubble);
  /// What comes out of it lands below that place, or waits in the reward box, which the answer
  /// then names.
  std::string DropFromBubble(const std::string& prefabName, Vec3 worldPos, bool selected);

  // --- Time and levels --------------------------------------------------------------------------

  /// Only one item at a time may take its time to open.
  static bool isCanOpenBox();
  /// What an item does without a tap, as often as once a second.
  void GiveByItself(const ItemRef& item);
  void EndIfItsTimeIsOver(const ItemRef& item);
  /// Opens the boxes that the player's level has reached.
  bool RefreshOpenBoxLimitGrid();
  void AddEvent_CreateItem();
  void CheckHasNoCDBuff();
  void CheckHasExtraOrderRewardBuff();
  void OnFrame() override;
  /// However often the board changed in a frame, the marks of its cells are drawn anew once.
  void OnLateFrame() override;
  /// Items that can merge beckon once nobody has touched the board for a while.
  void ResetTipCountDown() { countDownTime = 0; }
  /// At low levels a finger shows what to do; the points are those of two items that can merge.
  void ChickTutorTips(Vec3 startPos, Vec3 endPos);
  void TryStopTutorTips();
  /// Its like need not beckon any more.
  void TryKillMergeTween(const ItemRef& item);

  // --- What others ask for ------------------------------------------------------------------------

  /// Views of higher layers and further down are drawn above the others.
  void RefreshMergeItemByChangeItem();
  /// The marks of tasks on the items are drawn anew.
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
  /// Sends what was counted since the last time.
  void CommitByQuitGame();

  HAS_MEMBERS(MergeController)

 private:
  struct Drop;

  static std::shared_ptr<MergeMapData> Board();
  static ItemRef ItemAt(Cell cell);
  /// A copy of the list: whoever changes an item may change the board.
  static std::vector<ItemRef> ItemsOnBoard();
  static bool IsFreeCell(Cell cell);
  /// Of the cell's view; zero without one.
  static Vec3 PlaceOf(Cell cell);
  static Vec3 PlaceOf(const ItemRef& item);
  static void ShowTip(const std::string& term, Vec3 worldPos);
  static void GiveBackView(const ItemRef& item, bool cycle = false);

  void BuildCells();
  /// At that point of the world; none without `mapRoot`.
  Ref<MergeItem> MakeView(const ItemRef& item, Vec3 worldPos);
  void Bind(Ref<MergeItem> view, const ItemRef& item, Vec3 worldPos);
  void ReturnToBoard(Cell cell, ItemRef item, void (MergeMapData::*takeOut)(const ItemRef&));

  // Each says whether the drop was one of its kind.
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
  /// What its table says takes its place.
  void RemoveUsedUp(const ItemRef& item);
  void TakeFromBoard(const ItemRef& item);
  /// The same for the selected one.
  void UseUp(const ItemRef& item);
  static void Reward(const std::vector<MergeRewardItem>& rewards, const std::string& reason, Vec3 worldPos,
                     const std::string& levelName);

  void Tick();
  void End(const ItemRef& item, const std::string& successor);
  void CatchUpCharges(const ItemRef& item);

  void ShowBubble(const ItemRef& item, Vec3 worldPos);
  void SettleBubble(const MergeRewardItem& content);
  /// Money is paid at once; an item without a place waits in the reward box. Answers its name.
  std::string PayOrKeep(const MergeRewardItem& content, Vec3 worldPos);

  void OnMarksChanged() { hasOldMarks_ = true; }
  void OnItemCame(const ItemRef& item);
  /// None without one that still lives.
  static ItemRef FindBuff(MergeItemCategoryType category);
  /// The life end of a living buff on the board; none without one. The check comes again then.
  std::optional<DateTime> EndOfBuff(MergeItemCategoryType category, void (MergeController::*check)());

  void HintMerge();

  bool hasOldMarks_ = false;
  float secondsSinceTick_ = 0;
  float countDownTime = 0;
  /// The items among which the last hint was found, and the first of its pair.
  std::vector<ItemRef> itemList;
  ItemRef HintItemData;
  bool hasAddEvent_CreateItem = false;
  float commitCountDownTime = 600;
  Tween selectBoxSequence;
  Tween breachBoxSequence;
};

}  // namespace tansy
