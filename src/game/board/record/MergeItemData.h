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
#include "engine/text/Wording.h"
#include "sdk/foundation/util/IntVector2.h"
#include "toolkit/json/CustomJSONObject.h"

namespace tansy {

class MergeItem;
class MergeItemDefinition;

/// What the view of an item has to show after a change. `States` stands for every change without an animation
/// of its own.
enum class MergeItemChange {
  States,
  BubbleOpened,
  LockOpened,
  BoxOpened,
  /// The box shakes before it opens.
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
  /// The view that shows the item; null if there is none.
  Ref<MergeItem> ItemGO;
  std::shared_ptr<const MergeItemDefinition> Definition;
  std::string PrefabName;
  /// The item's cell, from (1, 1). An item in a bag keeps the cell that it came from.
  Osprey::IntVector2 GridPos;
  bool IsLocked = false;
  bool IsInBox = false;
  /// The player level at which the box opens automatically. Merges beside the box can't open it earlier. 0 if
  /// there is no such level.
  int32_t OpenBoxLimit = 0;
  bool IsInBubble = false;
  DateTime bubbleDieTime = DateTime::Max;
  /// Outputs left in the open charge for taps.
  int32_t chargeRemainUseTimes = 0;
  /// Number of stored charges for taps.
  int32_t totalChargedCount = 0;
  /// The time at which the next charge for taps is added.
  DateTime ChargeFinishDate = DateTime::Max;
  /// Outputs left in the open charge for outputs without taps.
  int32_t chargeRemainUseTimes_Auto = 0;
  /// Number of stored charges for outputs without taps.
  int32_t totalChargedCount_Auto = 0;
  /// The time at which the next charge for outputs without taps is added.
  DateTime ChargeFinishDate_Auto = DateTime::Max;
  bool boxOpenDelayStart = false;
  DateTime boxOpenDelayEndTime = DateTime::Min;
  int32_t spawnCount = 0;
  int32_t autoSpawnCount = 0;
  int32_t poolSpawnCount = 0;
  /// Whether the item wants to eat. Until it is full, it gives nothing.
  bool canSwallow = false;
  int32_t swallowCount = 0;
  /// What the item wants to eat: number of each dish by template name.
  OrderedMap<std::string, int32_t> curSwallowItemDic;
  /// What the item has already eaten: number of each dish by template name.
  OrderedMap<std::string, int32_t> swallowedItemDic;
  DateTime modelSwitchStartTime = DateTime::Min;
  bool modelSwitchChanged = false;
  DateTime boosterDieTime = DateTime::Max;
  DateTime boosterAffectEndTime = DateTime::Min;
  DateTime boosterAffectLastCheckTime = DateTime::Min;
  bool ISReduceCD = false;
  DateTime dieEndTime = DateTime::Max;

  /// Seconds that boosters have taken off the cooldown since the last save.
  double tempCdSpeedUp = 0;

  /// Raised when the item has changed. The item's view listens.
  Multicast<MergeItemChange> Changed;

  /// Creates an item with all its charges for taps and at most one charge for outputs without a tap. Returns
  /// nullptr if no item has this name.
  static std::shared_ptr<MergeItemData> Create(const std::string& templateName, Osprey::IntVector2 cell);
  /// Returns a copy without listeners.
  std::shared_ptr<MergeItemData> Clone() const;

  void SetData_GridPos(Osprey::IntVector2 cell) { GridPos = cell; }
  void SetData_ItemGO(const Ref<MergeItem>& view) { ItemGO = view; }

  /// Returns the table's text on what to do with the item in its present state; empty if there is none.
  Wording Description() const;
  /// Returns the time until the item disappears, stops helping others or switches its mode. Returns nullopt
  /// if none of these will happen.
  std::optional<TimeSpan> TimeLeft() const;

  /// Whether the item is neither in a box nor in a bubble nor locked.
  bool IsFree() const { return !IsInBox && !IsInBubble && !IsLocked; }
  void SetData_OpenBubble();
  void SetData_OpenPack();
  void SetData_OpenBox(bool hideAfterAni);

  /// Returns the neighbouring cells on the open board, row by row and including the diagonals.
  std::vector<Osprey::IntVector2> CalculateAroundAllGrid() const;
  /// Returns the items on all neighbouring cells of the open board, including the diagonals.
  std::vector<std::shared_ptr<MergeItemData>> CalculateAroundGridItem() const;

  /// Whether the item can merge. A locked item can; an item in a box or a bubble can't.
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
  void ResetCanSwallow();
  /// Unused by this game.
  void ResetSwallowCount() { swallowCount = 0; }

  /// Counts an output that a tutorial has prescribed. Unused by this game.
  void AddPoolSpawnCount() { ++poolSpawnCount; }
  /// Restarts the count of the outputs that a tutorial has prescribed. Unused by this game.
  void ResetPoolSpawnCount() { poolSpawnCount = 0; }

  // Charges and cooldowns.

  /// Whether the player has to start the opening of the item before it gives anything.
  bool NeedOpenDelay() const;
  bool IsInOpenDelay() const;
  bool IsInCD() const;
  /// Whether a tap can give something now. Restarts a cooldown if a change of the device's clock has moved
  /// its end more than a day away.
  bool CanSpawnItem_WithClick();
  int32_t GetCdSeconds() const;
  /// Returns the price, in gems, to end the cooldown now. Returns -114514 if the item is opening but the
  /// table has no duration for it.
  int32_t GetClearCDCost() const;

  /// Each of these functions takes one output from an item of a certain category. Called after the output has
  /// found a place.
  void SpawnOneItem_ByInfiniteContainer();
  void SpawnOneItem_ByFiniteContainer();
  void SpawnOneItem_ByBoxed();
  void SpawnOneItem_ByModelSwitch();
  void SpawnOneItem_BySwallowC();
  void SpawnOneItem_BySwallowF();
  void SpawnOneItem_ByAutoContainer();

  /// Each of these functions returns whether an item of a certain category has given everything that it ever
  /// will.
  bool IsSpawnFinish_ByFiniteContainer() const;
  bool IsSpawnFinish_ByBoxed() const;
  bool IsSpawnFinish_BySwallowF() const;
  bool IsSpawnFinish_ByModelSwitch() const;
  bool IsSpawnFinish_BySwallowZ() const;

  /// Adds all charges for taps that are due by now.
  void TryRefreshChargeDate_ByInfiniteContainer();
  /// Adds all charges for outputs without taps that are due by now.
  void TryRefreshChargeDate_ByAutoContainer();
  /// Ends the running cooldown.
  void ClearCD();
  /// Shortens the running cooldown by `seconds`.
  void ClearCD(double seconds, bool save, bool refresh);
  void StartOpenDelay();
  void StartOpenDealy_RechargeItem();
  void CheckModelSwitch();
  /// Restarts each timer whose end lies too far in the future, because the device's clock was set back.
  void RestartImpossibleTimers();
  /// Halves the rest of the cooldown while a booster helps the item.
  void ReduceCDTime();
  /// Undoes `ReduceCDTime` after the booster's help has ended: doubles the rest of the cooldown.
  void ResetCDTime();

  void StartUpBooster();
  bool IsBoosterStart() const { return boosterDieTime != DateTime::Max; }
  /// Whether the booster's time is over.
  bool CheckBoosterDie() const;
  /// Applies the help of boosters on neighbouring cells. Returns whether one of them speeds up the cooldown.
  bool CheckAffectByBooster();

  /// Returns the record to save. Fields with default values are left out.
  static CustomJSONObject DataToJson(const MergeItemData& item);
  /// Returns nullptr if the record can't be read or its item doesn't exist.
  static std::shared_ptr<MergeItemData> JsonToData(const CustomJSONObject& record);

 private:
  /// Saves the open board now.
  static void SaveBoard();
  /// Saves the open board at the end of the frame.
  static void SaveBoardSoon();
  /// Saves the board and updates the view after an output was taken.
  void OnOutputTaken();
  void StartOpening(int32_t seconds, MergeItemChange change);
};

}  // namespace tansy
