/*
 * Gives the objects that tasks have built their repaired look. `Show` changes the user model and
 * the objects on the map, while `Recover` changes only the user model. Both go from the task's id
 * through its map object to the id of a list of looks, and skip a task that has none.
 */
#include "game/story/cutscenes/BuiltLooks.h"

#include "game/map/objects/MapEnviromentObject.h"
#include "game/map/objects/MapObjectConfig.h"
#include "game/map/scene/MapManager.h"
#include "game/map/skins/SkinConfig.h"
#include "game/map/skins/SkinStatus.h"
#include "game/story/events/EventCutsceneTrigger.h"
#include "game/story/tasks/TaskConfig.h"
#include "game/story/user/UserModel.h"

namespace tansy {

namespace {

constexpr int32_t Mended = 0;

std::string SkinOf(const std::string& taskId) {
  const auto object = MapObjectConfig::Current().GetItem(taskId);
  return object ? object->skinId : "";
}

}  // namespace

void BuiltLooks::Show(const std::string& taskId) {
  const Ref<MapManager> map = MapManager::Current();
  const std::string skinId = SkinOf(taskId);
  // An object with look 0 or higher is left alone. A later look, such as 2, is therefore not set
  // back to 0, and a repeated call doesn't play the animation again.
  if (!map || skinId.empty() || map->User()->GetSkinStatus(skinId)->CurrSkin() >= Mended) return;
  map->User()->GetSkinStatus(skinId)->GotSkin(Mended, TrackGotSource::Cutscene, false);
  if (const auto skin = SkinConfig::Current().GetItem(skinId, Mended))
    for (const std::string& id : skin->objs)
      if (const Ref<MapEnviromentObject> object = map->GetMapEnviromentObject(id)) {
        object->SetTaskSkin(Mended);
        object->PlayAnim("change", /*loop=*/false, /*startTime=*/0);
      }
  map->CheckMapObjectActive();
}

void BuiltLooks::Recover() {
  const Ref<UserModel> user = MapManager::Current()->User();
  const std::string unseen = EventCutsceneTrigger::UnseenTask();
  for (const auto& [id, task] : TaskConfig::Current().items) {
    const std::string skinId = task->isBuild && user->IsFinished(id) ? SkinOf(id) : "";
    if (skinId.empty()) continue;
    const auto look = user->GetSkinStatus(skinId);
    // The look is taken away even if it was saved, so that the cut scene can reveal it when it
    // comes again.
    if (id == unseen)
      look->Reset();
    else if (look->CurrSkin() < 0)
      look->GotSkin(Mended, TrackGotSource::Cutscene, false);
  }
}

}  // namespace tansy
