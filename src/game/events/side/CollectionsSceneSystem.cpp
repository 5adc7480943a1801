/*
 * Fills `AreaRewardDic` from the saved record of the same name.
 */
#include "game/events/side/CollectionsSceneSystem.h"

#include "sdk/foundation/core/SavedRecord.h"

namespace tansy {

void CollectionsSceneSystem::InitSystem() {
  Osprey::SaveData::SavedRecord::Load("AreaRewardDic", AreaRewardDic);
}

}  // namespace tansy
