/*
 * Counts the slots of the storage bag, saves that number and moves surplus items out. The count
 * passes through Possible whenever it is raised, loaded or taken from the cloud, so it can't
 * exceed the limit of the price table.
 */
#include "game/board/bags/StoreManager.h"

#include <algorithm>

#include "game/board/AroundBoard.h"
#include "game/board/bags/StorageDefinition.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/board/rewards/RewardBoxManager.h"
#include "game/shell/names/Consts.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "sdk/foundation/core/SavedRecord.h"

namespace tansy {

using Osprey::SaveData::SavedRecord;
using Osprey::SaveData::SaveUtils;

namespace {

/// Returns `count`, limited to the most slots that the player can have without the gold pass.
int32_t Possible(int32_t count) { return std::min(count, StorageDefinition::MostGrids()); }

}  // namespace

int32_t StoreManager::totalGridCount() const {
  // With 7 slots of their own, a player has 12 while the gold pass is active and 7 without it.
  return commonGridCount + (Around->hasGoldPass() ? bpGridCount() : 0);
}

void StoreManager::UnlockStoreGrid() {
  commonGridCount = Possible(commonGridCount + 1);
  Around->bagGrew.Raise();
  SaveData();
  MergeLevelManager::Instance().BagsChanged.Raise();
}

void StoreManager::CheckBagItemOutOfGrid() {
  const std::shared_ptr<MergeMapData> board = MergeLevelManager::Instance().CurrentMapData;
  // A negative number would turn into a huge size_t, hence the lower limit of 0.
  const auto slots = static_cast<size_t>(std::max(0, totalGridCount()));
  if (!board || board->storePackList.size() <= slots) return;
  while (board->storePackList.size() > slots) {
    // Copies the pointer, so that the item outlives its removal from the list. If 12 items remain
    // for 7 slots, the last five go, beginning with the twelfth.
    const std::shared_ptr<MergeItemData> item = board->storePackList.back();
    RewardBoxManager::Instance().AddRewardItem(board->LevelName, {item->PrefabName, 1, ""}, true);
    board->RemoveStorePackList(item);
  }
  board->SaveLevelStorePackData();
}

void StoreManager::LoadData() {
  if (const auto count = SavedRecord::LoadNumber(Consts::SaveKey_StoreUnlock))
    commonGridCount = Possible(*count);
}

void StoreManager::SaveData() {
  // Counts below the number of free slots are not written.
  if (commonGridCount >= StorageDefinition::FreeGridNum)
    SaveUtils::SetString(Consts::SaveKey_StoreUnlock, std::to_string(commonGridCount));
}

void StoreManager::SetSaveDataFromFirestore(const CloudRecord& record) {
  const int32_t* const count = record.Find("count");
  if (!count) return;
  commonGridCount = Possible(*count);
  SaveData();
}

}  // namespace tansy
