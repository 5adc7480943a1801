#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "base/DateTime.h"
#include "base/Delegate.h"
#include "base/OrderedMap.h"
#include "base/Ref.h"
#include "sdk/foundation/util/IntVector2.h"
#include "toolkit/json/CustomJSONObject.h"

namespace tansy {

class MergeItem;
class MergeItemDefinition;

/// A change of an item, which tells its view what to show. `States` stands for every change without an
/// animation of its own.
enum class MergeItemChange {
  States,
  BubbleOpened,
  LockOpened,
  BoxOpened,
  /// Like `BoxOpened`, but the box shakes before it breaks.
  BoxOpenedToHide,
  CooldownCleared,
  OpenDelayStarted,
  RechargeDelayStarted,
  Fed,
};

/// An item on a cell of a board, in one of the board's bags or in a floating bubble. Everything that refers
/// to the item shares this object. In its time fields, `DateTime::Min` or `DateTime::Max` means that the time
/// is not set.
class MergeItemData {
 public:
  /// The view that shows the item on the board; null if the item isn't shown.
  Ref<MergeItem> ItemGO;
  std::shared_ptr<const MergeItemDefinition> Definition;
  std::string PrefabName;
  /// The item's cell, from (1, 1). An item in a bag keeps the cell that it came from.
  Osprey::IntVector2 GridPos;
  bool IsLocked = false;
  bool IsInBox = false;
  /// The player level at which the box around the item opens automatically. Below this level, merges on
  /// neighbouring cells don't open the box. 0 if the box doesn't depend on a level.
  int32_t OpenBoxLimit = 0;
  bool IsInBubble = false;
  DateTime bubbleDieTime = DateTime::Max;
  /// Number of items that the generator still gives for taps before it has to take another stored charge.
  int32_t chargeRemainUseTimes = 0;
  /// Number of stored charges (supplies of items) for taps. Doesn't include the charge from which the
  /// generator is giving items now.
  int32_t totalChargedCount = 0;
  /// The time at which the next charge for taps is added. For an item of the category `wake`, the time at
  /// which it wakes up.
  DateTime ChargeFinishDate = DateTime::Max;
  /// Number of items that the generator still gives on its own, without taps, before it has to take another
  /// stored charge.
  int32_t chargeRemainUseTimes_Auto = 0;
  /// Number of stored charges (supplies of items) for items that the generator gives without taps. Doesn't
  /// include the charge from which it is giving items now.
  int32_t totalChargedCount_Auto = 0;
  /// The time at which the generator gets its next charge for items that it gives without taps.
  DateTime ChargeFinishDate_Auto = DateTime::Max;
  bool boxOpenDelayStart = false;
  DateTime boxOpenDelayEndTime = DateTime::Min;
  int32_t spawnCount = 0;
  int32_t autoSpawnCount = 0;
  int32_t poolSpawnCount = 0;
  /// Whether the item is hungry: it gives nothing until it has eaten all items in `curSwallowItemDic`.
  bool canSwallow = false;
  int32_t swallowCount = 0;
  /// What the item has to eat until it is full: the number of each dish, by the dish's template name.
  OrderedMap<std::string, int32_t> curSwallowItemDic;
  /// How many of the dishes in `curSwallowItemDic` the item has already eaten, by the dish's template name.
  OrderedMap<std::string, int32_t> swallowedItemDic;
  DateTime modelSwitchStartTime = DateTime::Min;
  bool modelSwitchChanged = false;
  DateTime boosterDieTime = DateTime::Max;
  DateTime boosterAffectEndTime = DateTime::Min;
  DateTime boosterAffectLastCheckTime = DateTime::Min;
  bool ISReduceCD = false;
  DateTime dieEndTime = DateTime::Max;

  /// Counts up while a booster speeds up the item's cooldown, so that the board is saved every few seconds.
  /// Starts again from 0 after each of these saves.
  double tempCdSpeedUp = 0;

  /// Raised when the item has changed, so that its view updates itself.
  Multicast<MergeItemChange> Changed;

  /// Creates an item. A generator gets all its charges (supplies of items) for taps, but at most one charge
  /// for items that it gives without taps. Returns nullptr if the table has no item with this name.
  static std::shared_ptr<MergeItemData> Create(const std::string& templateName, Osprey::IntVector2 cell);
  /// Returns a copy of the item. The listeners of `Changed` aren't copied.
  std::shared_ptr<MergeItemData> Clone() const;

  void SetData_GridPos(Osprey::IntVector2 cell) { GridPos = cell; }
  void SetData_ItemGO(const Ref<MergeItem>& view) { ItemGO = view; }

  /// Returns the time that is left until the item disappears, stops helping other items, or switches its
  /// mode. Returns nullopt if no such countdown is running.
  std::optional<TimeSpan> TimeLeft() const;

  /// Whether the player can use the item: it isn't in a box or a bubble and isn't locked.
  bool IsFree() const { return !IsInBox && !IsInBubble && !IsLocked; }
  void SetData_OpenBubble();
  /// Unlocks a locked item.
  void SetData_OpenPack();
  /// Opens the box around the item. `hideAfterAni`: whether the box shakes before it breaks.
  void SetData_OpenBox(bool hideAfterAni);

  /// Returns the cells around the item's cell on the open board, row by row, including the diagonal
  /// neighbours.
  std::vector<Osprey::IntVector2> CalculateAroundAllGrid() const;
  /// Returns the items on all cells around the item's cell on the open board, including the diagonal
  /// neighbours.
  std::vector<std::shared_ptr<MergeItemData>> CalculateAroundGridItem() const;

  /// Whether the item can merge with another one. A locked item can; an item in a box or a bubble can't.
  bool CanMerge() const;
  bool CanSplitBySplitter() const;

  /// Chooses at random what the item wants to eat next. Does nothing for items that don't eat.
  void ResetSwallowItem();
  /// Replaces what the item wants to eat and what it has eaten. nullopt keeps the present value.
  /// Unused by this game.
  void SetSwallowDic(const std::optional<OrderedMap<std::string, int32_t>>& recipe,
                     const std::optional<OrderedMap<std::string, int32_t>>& eaten);
  bool CanSwallowItem(const std::string& templateName) const;
  /// Feeds a dish to the item. Returns false if the item doesn't want to eat it.
  bool SwallowMergeItem(const std::string& templateName);
  bool IsFullSwallow() const;
  /// Lets an item of the category `swallowZ` eat again if it has nothing left to give.
  void ResetCanSwallow();
  /// Unused by this game.
  void ResetSwallowCount() { swallowCount = 0; }

  /// Counts an item that this generator has given because a tutorial prescribes it. Unused by this game.
  void AddPoolSpawnCount() { ++poolSpawnCount; }
  /// Resets the number of items that this generator has given because a tutorial prescribes them.
  /// Unused by this game.
  void ResetPoolSpawnCount() { poolSpawnCount = 0; }

  // Charges and cooldowns.

  /// Whether the item, such as a chest, is still closed and waits for the player to start its opening.
  bool NeedOpenDelay() const;
  bool IsInOpenDelay() const;
  bool IsInCD() const;
  /// Whether the item has something to give now, either for a tap or on its own. Not const, because it also
  /// starts the cooldown of an empty generator if the cooldown isn't running yet.
  bool CanSpawnItem_WithClick();
  int32_t GetCdSeconds() const;
  /// Returns the price, in gems, for ending the item's cooldown now. Call it only if `IsInCD` returns true.
  /// Returns -114514 if the item is opening but the table has no duration for this.
  int32_t GetClearCDCost() const;

  /// The following functions reduce what the item can still give by one, each for certain categories of
  /// items. They don't create the item that is given: the caller does this.
  void SpawnOneItem_ByInfiniteContainer();
  void SpawnOneItem_ByFiniteContainer();
  void SpawnOneItem_ByBoxed();
  void SpawnOneItem_ByModelSwitch();
  void SpawnOneItem_BySwallowC();
  void SpawnOneItem_BySwallowF();
  void SpawnOneItem_ByAutoContainer();

  /// The following functions return whether the item has given everything that it ever will, each for a
  /// different category of items.
  bool IsSpawnFinish_ByFiniteContainer() const;
  bool IsSpawnFinish_ByBoxed() const;
  bool IsSpawnFinish_BySwallowF() const;
  bool IsSpawnFinish_ByModelSwitch() const;
  bool IsSpawnFinish_BySwallowZ() const;

  /// Adds all charges that time has restored since the last call. Only concerns the charges that taps use up.
  void TryRefreshChargeDate_ByInfiniteContainer();
  /// Adds all charges that time has restored since the last call. Only concerns the charges for items that
  /// the generator gives without taps.
  void TryRefreshChargeDate_ByAutoContainer();
  /// Ends the item's running cooldown immediately.
  void ClearCD();
  /// Shortens the running cooldown by `seconds`. `save`: whether to save the board. `refresh`: whether to
  /// update the item's view.
  void ClearCD(double seconds, bool save, bool refresh);
  /// Starts to open a closed item, such as a chest. This takes `MergeItemDefinition::BoxOpenTime` seconds.
  void StartOpenDelay();
  /// Makes the item wait before it gives the items of its next charge. This takes
  /// `MergeItemDefinition::ChargeLoopCDSecond` seconds. Each item waits only once: if this function or
  /// `StartOpenDelay` was called before, nothing happens.
  void StartOpenDealy_RechargeItem();
  void CheckModelSwitch();
  /// Restarts each of the item's timers whose end lies impossibly far in the future, because the device's
  /// clock was set back.
  void RestartImpossibleTimers();
  /// Halves the remaining time of the cooldown when a booster begins to help the item.
  void ReduceCDTime();
  /// Doubles the remaining time of the cooldown when the booster's help ends, to undo `ReduceCDTime`.
  void ResetCDTime();

  void StartUpBooster();
  bool IsBoosterStart() const { return boosterDieTime != DateTime::Max; }
  /// Whether the item is a booster whose time is over.
  bool CheckBoosterDie() const;
  /// Lets boosters on neighbouring cells speed up the item's cooldown. Returns false if no booster does so.
  bool CheckAffectByBooster();

  /// Returns the record in which the item is saved. Fields with default values are left out.
  static CustomJSONObject DataToJson(const MergeItemData& item);
  /// Creates an item from its saved record. Returns nullptr if the record can't be read or the table no
  /// longer has the item.
  static std::shared_ptr<MergeItemData> JsonToData(const CustomJSONObject& record);

 private:
  /// Saves the open board now.
  static void SaveBoard();
  /// Saves the open board at the end of the frame.
  static void SaveBoardSoon();
  /// Called after the item has given an output. Saves the board and updates the item's view.
  void OnOutputTaken();
  void StartOpening(int32_t seconds, MergeItemChange change);
};

}  // namespace tansy
