/*
 * Keeps the order system's state in five saved records and brings it up to date at start-up.
 * `InitSystem` reads the config and the records first, because the decision about the rush depends
 * on both. The same five records travel to and from the cloud as strings, under the keys they have
 * on the device.
 */
#include "game/orders/customers/TaskOrderSystem.h"

#include <algorithm>

#include "game/board/player/PlayerData.h"
#include "game/board/rules/MergeController.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "sdk/foundation/core/SavedRecord.h"

namespace tansy {

using Osprey::SaveData::SavedRecord;
using Osprey::SaveData::SaveUtils;

namespace {

const std::string CurrentKey = "TaskOrder_Current", FinishedKey = "TaskOrder_CurrentLevelFinished",
                  FinishedFixedKey = "TaskOrder_FinishedFixed", FrenzyKey = "frenzyDataStruct",
                  FrenzyOrdersKey = "eliminateFrenzyOrderList";

/// Loads the saved record. If nothing was saved, sets `record` to its default value.
template <class Record>
void Load(const std::string& key, Record& record) {
  // `LoadData` also runs after a restore, when `record` still holds the old values. Without the
  // reset, they would survive for a key that has no data.
  record = Record();
  SavedRecord::Load(key, record);
}

}  // namespace

int32_t TaskOrderSystem::CurrentLevel() { return PlayerData::Level(); }

void TaskOrderSystem::InitSystem() {
  LoadRemoteConfig();
  LoadData();
  if (frenzyOpen_Remote) {
    RefreshOrderFrenzy();
    AddTimerToRefresh();
  } else {
    // The loaded list can still contain the special order of a rush that began before rushes were
    // switched off.
    TryCloseOrderFrenzy();
  }
  // Has to run after the rush has been handled: a rush that has just begun leaves its special
  // order in `frenzyOrderDef`, and this call opens it.
  RefreshOrder();
}

void TaskOrderSystem::LoadData() {
  Load(CurrentKey, currentList);
  DropUnfillable();
  Load(FinishedKey, currentLevelFinishedList);
  std::erase(currentLevelFinishedList, nullptr);
  Load(FinishedFixedKey, finishedFixedList);
  Load(FrenzyKey, frenzyDataStruct);
  Load(FrenzyOrdersKey, eliminateFrenzyOrderList);
}

void TaskOrderSystem::SaveData() {
  SavedRecord::Save(CurrentKey, currentList);
  SavedRecord::Save(FinishedKey, currentLevelFinishedList);
  SavedRecord::Save(FinishedFixedKey, finishedFixedList);
  SavedRecord::Save(FrenzyKey, frenzyDataStruct);
  SavedRecord::Save(FrenzyOrdersKey, eliminateFrenzyOrderList);
}

void TaskOrderSystem::DropUnfillable() {
  // Null entries go first, so the other checks can use the pointer. The `levelUp` placeholder
  // stays without a check.
  std::erase_if(currentList, [](const TaskOrderRef& order) {
    return !order || (order->orderType != TaskOrderType::levelUp && !order->CanBeFilled());
  });
}

void TaskOrderSystem::ShowOrders() {
  if (const Ref<MergeController> board = *MergeController::CurrentController) board->RefreshMergeTasks();
}

bool TaskOrderSystem::HasTaskOrder(const TaskOrderRef& order) const {
  return order && std::ranges::find(currentList, order) != currentList.end();
}

CustomJSONObject TaskOrderSystem::GetLocalData() {
  CustomJSONObject record = CustomJSONObject::CreateDict();
  // Reads the saved records, not the lists in memory, so changes made since the last `SaveData`
  // aren't included.
  for (const std::string& key : {CurrentKey, FinishedKey, FinishedFixedKey, FrenzyKey, FrenzyOrdersKey})
    record.Set(key, SaveUtils::GetString(key));
  return record;
}

void TaskOrderSystem::SetLocalData(const CustomJSONObject& record) {
  if (!record.isDict()) return;
  for (const std::string& key : {CurrentKey, FinishedKey, FinishedFixedKey, FrenzyKey, FrenzyOrdersKey})
    SaveUtils::SetString(key, record.GetString(key));
  // Replace the orders in memory as well. Otherwise, the next save would overwrite the orders from the cloud
  // with the old ones.
  Instance().LoadData();
}

}  // namespace tansy
