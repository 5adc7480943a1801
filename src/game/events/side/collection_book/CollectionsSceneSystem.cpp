/*
 * Loads the taken area rewards from the save and exchanges them with the cloud.
 */
#include "game/events/side/collection_book/CollectionsSceneSystem.h"

#include "sdk/foundation/core/SavedRecord.h"

namespace tansy {

using Osprey::SaveData::SavedRecord;

namespace {

const std::string SaveKey = "AreaRewardDic";

}  // namespace

void CollectionsSceneSystem::InitSystem() { SavedRecord::Load(SaveKey, AreaRewardDic); }

void CollectionsSceneSystem::SetSaveDataFromFirestore(const Json& rewards) {
  // Replaces the whole map without merging, then saves it so that the next `InitSystem` loads the
  // same state.
  AreaRewardDic = ReadRecord<OrderedMap<std::string, bool>>(rewards);
  SavedRecord::Save(SaveKey, AreaRewardDic);
}

}  // namespace tansy
