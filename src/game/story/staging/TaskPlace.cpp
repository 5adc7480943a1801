#include "game/story/staging/TaskPlace.h"

#include "engine/sequencer/Timeline.h"
#include "engine/walk/WalkMesh.h"
#include "game/map/objects/MapIndicatorObject.h"
#include "game/map/scene/MapManager.h"
#include "game/story/tasks/TaskConfig.h"

namespace tansy {

COMPONENT(TaskPlace)

namespace {

/// Maximum distance at which the ground is searched around a task's position.
constexpr float WayToGround = 3;

}  // namespace

void TaskPlace::Initialize() {
  const Ref<MapManager> map = MapManager::Current();
  const auto task = TaskConfig::Current().GetItem(GetTimeline().Name());
  const Ref<MapIndicatorObject> place =
      map && task ? map->GetMapIndicatorObject(task->mapPoint) : Ref<MapIndicatorObject>();
  if (!place) return;
  Vec3 position = place->GetNode().Position() + offset;
  // The position of a task is nearer to the camera than all objects, not on the ground. An actor who walks
  // there would walk towards the camera for seconds, and hardly move on the screen. Use the nearest ground
  // instead.
  if (Object().Get<ActorTrack>()) position = WalkMesh::Nearest(position, WayToGround).value_or(position);
  GetNode().SetPosition(position);
}

}  // namespace tansy
