/*
 * Lets staged scenes change the map's status, its camera, its birds and the camera of a canvas.
 * Events that can be undone store the old value in `Trigger` and put it back later, so the trigger
 * must come first. Events that last until something happens call `End` themselves, from a status
 * update or a camera callback. Map and camera are looked up anew on each call, because a scene may
 * run without a map.
 */
#include "game/story/staging/MapEvents.h"

#include <utility>

#include "engine/ui/Canvas.h"
#include "game/map/animals/MapAnimalArea.h"
#include "game/map/camera/MapCamera.h"
#include "game/map/scene/MapManager.h"
#include "sdk/foundation/core/EventManager.h"

namespace tansy {

COMPONENT(BraeEvncontrollerStatusEvent)
COMPONENT(BraeEvncontrollerVisitBackStatusEvent)
COMPONENT(BraeEvncontrollerWaitStatusEvent)
COMPONENT(MapCameraOperationEvent)
COMPONENT(CameraFollowTarget)
COMPONENT(CameraMoveToTarget)
COMPONENT(BraeBirdFlyEvent)
COMPONENT(CanvasCameraSwitchEvent)

namespace {

// Returns null if there is no map, so callers need to test only the camera.
Ref<MapCamera> View() {
  const Ref<MapManager> map = MapManager::Current();
  return map ? map->mapCamera() : Ref<MapCamera>();
}

}  // namespace

// --- Status -------------------------------------------------------------------------------

void BraeEvncontrollerStatusEvent::Trigger() {
  const Ref<BraeEnvController> map = *BraeEnvController::current;
  if (!map) return;
  // This must be read before the new status is set, or `Reverse` would restore the event's own
  // status.
  _beforeStatus = map->Status();
  map->SetStatus(status);
}

void BraeEvncontrollerStatusEvent::Reverse() {
  if (const Ref<BraeEnvController> map = *BraeEnvController::current) map->SetStatus(_beforeStatus);
}

void BraeEvncontrollerVisitBackStatusEvent::Trigger() {
  if (const Ref<BraeEnvController> map = *BraeEnvController::current)
    _beforeStatus = std::exchange(map->VisitBackStatus, status);
}

void BraeEvncontrollerVisitBackStatusEvent::Reverse() {
  if (const Ref<BraeEnvController> map = *BraeEnvController::current) map->VisitBackStatus = _beforeStatus;
}

void BraeEvncontrollerWaitStatusEvent::OnCreate() {
  // The handler stays registered while the event isn't running, so `TryEnd` must ignore updates
  // outside a run.
  Osprey::EventManager::EventManager::RegisterEvent(BraeEnvController::StatusUpdateEvent, this,
                                                    &BraeEvncontrollerWaitStatusEvent::TryEnd);
}

// Checks the present status at once, because a map that already has the wanted status may send no
// further update.
void BraeEvncontrollerWaitStatusEvent::OnTrigger() {
  const Ref<BraeEnvController> map = *BraeEnvController::current;
  // If no map is loaded, end the event immediately, since the status would never change.
  TryEnd(map ? map->Status() : status);
}

void BraeEvncontrollerWaitStatusEvent::TryEnd(BraeEnvStatus now) {
  if (IsRunning() && now == status) End();
}

// --- Camera -------------------------------------------------------------------------------

void MapCameraOperationEvent::Trigger() {
  const Ref<MapCamera> camera = View();
  if (!camera) return;
  _beforeOperable = camera->Operable();
  camera->SetOperable(operable);
}

void MapCameraOperationEvent::Reverse() {
  if (const Ref<MapCamera> camera = View()) camera->SetOperable(_beforeOperable);
}

void CameraFollowTarget::OnCreate() {
  // Without an assigned reference, the event uses the one on its own object, and adds it if
  // necessary.
  if (!item) item = GetOrAdd<TransformReference>();
}

void CameraFollowTarget::OnTrigger() {
  const Ref<MapCamera> camera = View();
  const Ref<Node> target = item->Target();
  // There is nothing to wait for in these cases. In `Instant` mode, the jump to the target is left
  // to `OnEnd`.
  if (!camera || !target || _mode == Mode::Instant) return End();
  camera->FollowTarget(target, _speed, [self = Ref<CameraFollowTarget>(this)] {
    // The camera may arrive after the event has gone or has been ended in another way, so both are
    // checked first.
    if (self && self->IsRunning()) self->End();
  });
}

void CameraFollowTarget::Stop() {
  // Only a running event releases the camera, so a late stop doesn't cancel a target that was set
  // since.
  if (const Ref<MapCamera> camera = View(); camera && IsRunning()) camera->FollowTarget(nullptr, -1);
}

void CameraFollowTarget::OnEnd() {
  // A speed below 0 makes the camera jump to the target, which it has not reached yet if the scene is
  // skipped.
  if (const Ref<MapCamera> camera = View()) camera->FollowTarget(item->Target(), -1);
}

void CameraMoveToTarget::Trigger() {
  // In the other modes nothing moves yet, and the camera gets its position in `End`.
  if (const Ref<MapCamera> camera = View(); camera && _mode == Mode::Smooth)
    camera->MoveToLocalPosition(CameraLocalPos, duration);
}

void CameraMoveToTarget::End() {
  // Sent in every mode, so the camera gets the final position even if a smooth move was cut short.
  if (const Ref<MapCamera> camera = View()) camera->MoveToLocalPosition(CameraLocalPos, -1);
}

void BraeBirdFlyEvent::Trigger() {
  const Ref<MapManager> map = MapManager::Current();
  const Ref<MapAnimalArea> area = map ? map->bonusLevelMapAnimalArea() : Ref<MapAnimalArea>();
  if (!area) return;
  area->PauseOrResume(false);
  area->BirdsFlyToSouth(MapAnimalGenerateSource::BonusLevel);
}

void CanvasCameraSwitchEvent::Trigger(const Ref<SceneObject>& actor) {
  const Ref<Canvas> canvas = actor ? actor->Get<Canvas>() : Ref<Canvas>();
  if (!canvas || !Camera) return;
  initialCamera = canvas->WorldCamera();
  // Records that `initialCamera` is valid. A trigger without a canvas or `Camera` leaves the flag
  // unset, and `Stop` then changes nothing.
  isSwitched_ = true;
  canvas->SetWorldCamera(Camera);
}

void CanvasCameraSwitchEvent::Stop(const Ref<SceneObject>& actor) {
  const Ref<Canvas> canvas = actor ? actor->Get<Canvas>() : Ref<Canvas>();
  // Clearing the flag makes a second `Stop` harmless to a camera that was set in the meantime.
  // Without a canvas the flag is kept.
  if (canvas && std::exchange(isSwitched_, false)) canvas->SetWorldCamera(initialCamera);
}

}  // namespace tansy
