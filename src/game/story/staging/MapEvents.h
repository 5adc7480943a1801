#pragma once

#include "engine/core/Camera.h"
#include "engine/sequencer/StageItems.h"
#include "game/map/scene/BraeEnvController.h"
#include "game/story/staging/TimelineSpringEvent.h"

namespace tansy {

// What a scene does with the map as a whole: its status and its camera.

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

/// Where the player comes back to from a visit.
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

/// The scene waits until the map has reached a status.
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

/// Whether the player may move the camera.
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

/// The camera goes after something until it has caught it. The scene goes on meanwhile.
class CameraFollowTarget : public TimelineGlobalSpringEvent {
 public:
  using Mode = CameraMode;
  /// What it follows; its own object without one.
  Ref<TransformReference> item;

  CameraFollowTarget() { WillPause = false; }
  /// At the end of a scene the camera stays where it is; one that is cut short lets it jump there.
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

/// The birds of a bonus level leave for the south. No map of this game has a place for them.
class BraeBirdFlyEvent : public TimelineGlobalEvent {
 public:
  void Trigger() override;

  DERIVED_MEMBERS(BraeBirdFlyEvent, TimelineItem)
};

/// Another camera sees the actor's canvas until the scene ends.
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
