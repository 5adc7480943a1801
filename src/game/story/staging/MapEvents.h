#pragma once

#include "engine/core/Camera.h"
#include "engine/sequencer/StageItems.h"
#include "game/map/scene/BraeEnvController.h"
#include "game/story/staging/TimelineSpringEvent.h"

namespace tansy {

// Items for the timelines of cut scenes. They change the status of the map and control its camera.

/// Sets the status of the map, which tells what is going on there, such as a cut scene. Unused by this game.
class BraeEvncontrollerStatusEvent : public TimelineGlobalEvent {
 public:
  BraeEnvStatus status = BraeEnvStatus::Normal;

  void Trigger() override;
  void Reverse() override;

  DERIVED_MEMBERS(BraeEvncontrollerStatusEvent, TimelineItem, status)

 protected:
  bool IsLasting() const override { return true; }

 private:
  BraeEnvStatus _beforeStatus = BraeEnvStatus::None;
};

/// Sets the status to which the map returns after the player has visited another player. Unused by this game.
class BraeEvncontrollerVisitBackStatusEvent : public TimelineGlobalEvent {
 public:
  BraeEnvStatus status = BraeEnvStatus::Normal;

  void Trigger() override;
  void Reverse() override;

  DERIVED_MEMBERS(BraeEvncontrollerVisitBackStatusEvent, TimelineItem, status)

 protected:
  bool IsLasting() const override { return true; }

 private:
  BraeEnvStatus _beforeStatus = BraeEnvStatus::None;
};

/// Pauses the cut scene until the map has the given status. Unused by this game.
class BraeEvncontrollerWaitStatusEvent : public TimelineGlobalSpringEvent {
 public:
  BraeEnvStatus status = BraeEnvStatus::Normal;

  void OnCreate() override;

  DERIVED_MEMBERS(BraeEvncontrollerWaitStatusEvent, TimelineGlobalSpringEvent, status)

 protected:
  void OnTrigger() override;

 private:
  void TryEnd(BraeEnvStatus now);
};

/// Allows or forbids the player to move the camera. Unused by this game.
class MapCameraOperationEvent : public TimelineGlobalEvent {
 public:
  bool operable = false;

  void Trigger() override;
  void Reverse() override;

  DERIVED_MEMBERS(MapCameraOperationEvent, TimelineItem, operable)

 protected:
  bool IsLasting() const override { return true; }

 private:
  bool _beforeOperable = true;
};

enum class CameraMode : int32_t { Smooth, Instant };
ENUM_NAMES(CameraMode, Smooth, Instant)

/// Moves the camera towards a target until the camera has reached it. The target may be moving. The cut scene
/// isn't paused in the meantime.
class CameraFollowTarget : public TimelineGlobalSpringEvent {
 public:
  using Mode = CameraMode;
  /// The target of the camera. If it is null, the event's own object is the target.
  Ref<TransformReference> item;

  CameraFollowTarget() { WillPause = false; }
  /// Called when the cut scene has ended. If the camera is still moving to the target, stops it where it is.
  void Stop() override;
  void OnCreate() override;

  DERIVED_MEMBERS(CameraFollowTarget, TimelineGlobalSpringEvent, item, _mode, _speed)

 protected:
  void OnTrigger() override;
  void OnEnd() override;

 private:
  Mode _mode = Mode::Smooth;
  float _speed = 10;
};

/// Moves the camera to `CameraLocalPos` in `duration` seconds. In the mode `Instant`, the camera jumps there
/// after that time. Unused by this game.
class CameraMoveToTarget : public TimelineGlobalAction {
 public:
  using Mode = CameraMode;
  Vec3 CameraLocalPos{0};

  CameraMoveToTarget() { duration = 0.5f; }
  void Trigger() override;
  void End() override;
  void Stop() override {}

  DERIVED_MEMBERS(CameraMoveToTarget, TimelineGlobalAction, CameraLocalPos, _mode)

 private:
  Mode _mode = Mode::Smooth;
};

/// Starts the birds of a bonus level on their flight to the south. Unused by this game.
class BraeBirdFlyEvent : public TimelineGlobalEvent {
 public:
  void Trigger() override;

  DERIVED_MEMBERS(BraeBirdFlyEvent, TimelineItem)
};

/// Makes another camera draw the actor's canvas until the cut scene ends. Unused by this game.
class CanvasCameraSwitchEvent : public TimelineActorEvent {
 public:
  Ref<tansy::Camera> Camera;

  void Trigger(const Ref<SceneObject>& actor) override;
  void Reverse(const Ref<SceneObject>& actor) override { Stop(actor); }
  void Stop(const Ref<SceneObject>& actor) override;

  DERIVED_MEMBERS(CanvasCameraSwitchEvent, TimelineItem, Camera)

 private:
  Ref<tansy::Camera> initialCamera;
  bool isSwitched_ = false;
};

}  // namespace tansy
