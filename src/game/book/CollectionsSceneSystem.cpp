/*
 * Keeps a saved map from area id to whether its reward was claimed, and filters the configured
 * areas for the book. Load the map with `InitSystem` first, since each later change writes the
 * whole map back under the same key.
 */
#include "game/book/CollectionsSceneSystem.h"

#include "game/shell/manager/GameManager.h"
#include "game/story/user/UserModel.h"
#include "sdk/foundation/core/SavedRecord.h"

namespace tansy {

using Osprey::SaveData::SavedRecord;

namespace {

const std::string SaveKey = "AreaRewardDic";
/// Id of the area around the town. It has no tasks to finish, so the book doesn't list it.
constexpr std::string_view Surroundings = "Map_Area0";

}  // namespace

void CollectionsSceneSystem::InitSystem() { SavedRecord::Load(SaveKey, AreaRewardDic); }
void CollectionsSceneSystem::SaveData() { SavedRecord::Save(SaveKey, AreaRewardDic); }

void CollectionsSceneSystem::SetAreaRewarded(const std::string& id) {
  AreaRewardDic.Set(id, true);
  SaveData();
}

bool CollectionsSceneSystem::IsAreaRewarded(const std::string& id) const {
  // An area that was never recorded has no entry and counts as not claimed.
  const bool* const isRewarded = AreaRewardDic.Find(id);
  return isRewarded && *isRewarded;
}

std::vector<AreaConfig::AreaRef> CollectionsSceneSystem::Areas() {
  std::vector<AreaConfig::AreaRef> areas;
  for (const auto& [id, area] : AreaConfig::Current().itemDic)
    if (area->showAtlas && id != Surroundings) areas.push_back(area);
  return areas;
}

bool CollectionsSceneSystem::GetAreaIsFnished(const std::string& id) {
  return GameManager::Instance()->User->GetAreaIsFnished(id);
}

void CollectionsSceneSystem::SetSaveDataFromFirestore(const Json& rewards) {
  // The map is replaced, not merged: a claim missing from `rewards` is forgotten, and the save
  // below makes that permanent.
  AreaRewardDic = ReadRecord<OrderedMap<std::string, bool>>(rewards);
  SaveData();
}

}  // namespace tansy
