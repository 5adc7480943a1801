#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "base/DateTime.h"
#include "base/OrderedMap.h"
#include "base/Ref.h"
#include "sdk/foundation/util/IntVector2.h"
#include "toolkit/json/CustomJSONObject.h"

namespace tansy {

class MergeItem;
class MergeItemDefinition;

/// One item on a cell of a board or in one of its bags. Who holds it shares it, and it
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

  /// A new item with full charges. None for a name that is no item.
  static std::shared_ptr<MergeItemData> Create(const std::string& templateName, Osprey::IntVector2 cell);

  /// Neither boxed nor in a bubble nor locked.
  bool IsFree() const { return !IsInBox && !IsInBubble && !IsLocked; }
  /// Whether a container has used up its charges.
  bool IsInCD() const;
  /// Draws what an item that eats wants next.
  void ResetSwallowItem();

  /// The saved record, without what has its usual value.
  static CustomJSONObject DataToJson(const MergeItemData& item);
  /// None for a record that can't be read, which the log tells.
  static std::shared_ptr<MergeItemData> JsonToData(const CustomJSONObject& record);
};

}  // namespace tansy
