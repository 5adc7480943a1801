#include "game/story/staging/TaskPlace.h"

#include "engine/sequencer/Timeline.h"
#include "game/map/objects/MapIndicatorObject.h"
#include "game/map/scene/MapManager.h"
#include "game/story/tasks/TaskConfig.h"

namespace tansy {

COMPONENT(TaskPlace)

void TaskPlace::Initialize() {
  const Ref<MapManager> map = MapManager::Current();
  const auto task = TaskConfig::Current().GetItem(Scene().Name());
  const Ref<MapIndicatorObject> place =
      map && task ? map->GetMapIndicatorObject(task->mapPoint) : Ref<MapIndicatorObject>();
  if (place) GetNode().SetPosition(place->GetNode().Position() + offset);
}

}  // namespace tansy
