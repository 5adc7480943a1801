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

/// What its view shows of a change of an item. All others follow from its state.
enum class MergeItemChange {
  States,
  BubbleOpened,
  LockOpened,
  BoxOpened,
  /// The view goes once the box has broken.
  BoxOpenedToHide,
  CooldownCleared,
  OpenDelayStarted,
  RechargeDelayStarted,
  Fed,
};

/// One item on a cell of a board or in one of its bags. Whoever holds it shares it, and it
/// stands in one place at a time. `DateTime::Min` and `Max` are times that are not set.
class MergeItemData {
 public:
  /// The view that shows it, if any.
  Ref<MergeItem> ItemGO;
  std::shared_ptr<const MergeItemDefinition> Definition;
  std::string PrefabName;
  /// From (1, 1). An item in a bag keeps the one it came from.
  Osprey::IntVector2 GridPos;
  bool IsLocked = false;
  bool IsInBox = false;
  /// The level from which the box opens; 0 for none.
  int32_t OpenBoxLimit = 0;
  bool IsInBubble = false;
  DateTime bubbleDieTime = DateTime::Max;
  /// What is left of the opened charge, the stored charges, and when the next one comes. By
  /// taps, then by itself.
  int32_t chargeRemainUseTimes = 0;
  int32_t totalChargedCount = 0;
  DateTime ChargeFinishDate = DateTime::Max;
  int32_t chargeRemainUseTimes_Auto = 0;
  int32_t totalChargedCount_Auto = 0;
  DateTime ChargeFinishDate_Auto = DateTime::Max;
  bool boxOpenDelayStart = false;
  DateTime boxOpenDelayEndTime = DateTime::Min;
  int32_t spawnCount = 0;
  int32_t autoSpawnCount = 0;
  int32_t poolSpawnCount = 0;
  /// It eats now, and gives nothing.
  bool canSwallow = false;
  int32_t swallowCount = 0;
  /// What it wants to eat, and what it has eaten of that.
  OrderedMap<std::string, int32_t> curSwallowItemDic;
  OrderedMap<std::string, int32_t> swallowedItemDic;
  DateTime modelSwitchStartTime = DateTime::Min;
  bool modelSwitchChanged = false;
  DateTime boosterDieTime = DateTime::Max;
  DateTime boosterAffectEndTime = DateTime::Min;
  DateTime boosterAffectLastCheckTime = DateTime::Min;
  bool ISReduceCD = false;
  DateTime dieEndTime = DateTime::Max;

  /// Seconds that a booster has saved since the last save.
  double tempCdSpeedUp = 0;

  /// Its view listens while it shows the item.
  Multicast<MergeItemChange> Changed;

  /// A new item with full charges. None for a name that is no item.
  static std::shared_ptr<MergeItemData> Create(const std::string& templateName, Osprey::IntVector2 cell);
  /// The same state once more, which nobody listens to yet.
  std::shared_ptr<MergeItemData> Clone() const;

  void SetData_GridPos(Osprey::IntVector2 cell) { GridPos = cell; }
  void SetData_ItemGO(const Ref<MergeItem>& view) { ItemGO = view; }

  /// What to do with it as it is now, by the table's texts. Empty where they say nothing.
  Wording Description() const;
  /// Until it leaves, stops helping or has risen. None for what has no such end.
  std::optional<TimeSpan> TimeLeft() const;

  /// Neither boxed nor in a bubble nor locked.
  bool IsFree() const { return !IsInBox && !IsInBubble && !IsLocked; }
  void SetData_OpenBubble();
  void SetData_OpenPack();
  void SetData_OpenBox(bool hideAfterAni);

  /// The cells of the open board around it, row by row, and the items on them.
  std::vector<Osprey::IntVector2> CalculateAroundAllGrid() const;
  std::vector<std::shared_ptr<MergeItemData>> CalculateAroundGridItem() const;

  /// A locked item can merge, a boxed one can't.
  bool CanMerge() const;
  bool CanSplitBySplitter() const;

  /// Draws what an item that eats wants next.
  void ResetSwallowItem();
  /// Only what is given takes the place of what was.
  void SetSwallowDic(const std::optional<OrderedMap<std::string, int32_t>>& recipe,
                     const std::optional<OrderedMap<std::string, int32_t>>& eaten);
  bool CanSwallowItem(const std::string& templateName) const;
  /// False for what it doesn't want.
  bool SwallowMergeItem(const std::string& templateName);
  bool IsFullSwallow() const;
  void ResetCanSwallow();
  void ResetSwallowCount() { swallowCount = 0; }

  /// Outputs that a tutorial's script gave.
  void AddPoolSpawnCount() { ++poolSpawnCount; }
  void ResetPoolSpawnCount() { poolSpawnCount = 0; }

  // Charges and cooldowns.

  /// It opens only once it was started and its time has passed.
  bool NeedOpenDelay() const;
  bool IsInOpenDelay() const;
  bool IsInCD() const;
  /// Whether a tap can produce now. A deadline that a changed clock has moved more than a day
  /// away is set anew.
  bool CanSpawnItem_WithClick();
  int32_t GetCdSeconds() const;
  /// In gems. -114514 for an open delay whose length the table lacks.
  int32_t GetClearCDCost() const;

  /// Take one output, once it has found its place.
  void SpawnOneItem_ByInfiniteContainer();
  void SpawnOneItem_ByFiniteContainer();
  void SpawnOneItem_ByBoxed();
  void SpawnOneItem_ByModelSwitch();
  void SpawnOneItem_BySwallowC();
  void SpawnOneItem_BySwallowF();
  void SpawnOneItem_ByAutoContainer();

  /// Whether it has given all that it ever will.
  bool IsSpawnFinish_ByFiniteContainer() const;
  bool IsSpawnFinish_ByBoxed() const;
  bool IsSpawnFinish_BySwallowF() const;
  bool IsSpawnFinish_ByModelSwitch() const;
  bool IsSpawnFinish_BySwallowZ() const;

  /// Add the charges whose time has come.
  void TryRefreshChargeDate_ByInfiniteContainer();
  void TryRefreshChargeDate_ByAutoContainer();
  /// Ends the running cooldown.
  void ClearCD();
  /// Shortens it.
  void ClearCD(double seconds, bool save, bool refresh);
  void StartOpenDelay();
  void StartOpenDealy_RechargeItem();
  void CheckModelSwitch();
  /// What ends later than it ever could was begun before the clock was put back: it begins anew.
  void RestartImpossibleTimers();
  /// Halve what is left of the cooldown, and give it back.
  void ReduceCDTime();
  void ResetCDTime();

  void StartUpBooster();
  bool IsBoosterStart() const { return boosterDieTime != DateTime::Max; }
  /// Whether its time is over.
  bool CheckBoosterDie() const;
  /// Whether a booster beside it speeds up its cooldown.
  bool CheckAffectByBooster();

  /// The saved record, without what has its usual value.
  static CustomJSONObject DataToJson(const MergeItemData& item);
  /// None for a record that can't be read, which the log tells.
  static std::shared_ptr<MergeItemData> JsonToData(const CustomJSONObject& record);

 private:
  /// The open board keeps what changed: now, or at the end of the frame.
  static void SaveBoard();
  static void SaveBoardSoon();
  /// Its view shows at once what is left, or what it wants to eat now.
  void OnOutputTaken();
  void StartOpening(int32_t seconds, MergeItemChange change);
};

}  // namespace tansy
