#include "game/board/bags/StoreManager.h"

#include "base/Numbers.h"
#include "game/board/bags/StorageDefinition.h"
#include "game/profile/achievements/ArchievementManager.h"
#include "sdk/foundation/core/SaveUtils.h"

namespace tansy {

using Osprey::SaveData::SaveUtils;

void StoreManager::UnlockStoreGrid() {
  ++commonGridCount;
  ArchievementManager::Instance().TryUpdateWarehouseDataArchievement(1);
  SaveData();
}

void StoreManager::LoadData() { TryParseInt32(SaveUtils::GetString("StoreUnlock"), commonGridCount); }

void StoreManager::SaveData() {
  if (commonGridCount >= StorageDefinition::FreeGridNum)
    SaveUtils::SetString("StoreUnlock", std::to_string(commonGridCount));
}

}  // namespace tansy
