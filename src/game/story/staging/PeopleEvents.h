#pragma once

#include <string>

#include "game/story/staging/TimelineSpringEvent.h"

namespace tansy {

class MapCharactorObject;

// Timeline items that move the characters of a cut scene. An item that makes a character walk is placed on
// the map: its own position is where the character goes.

/// How a character walks to an event's position. If `moveAnim` is empty, the character walks with the usual
/// animation. If `moveSpeed` is 0 or less, they walk at the usual speed.
struct WalkStyle {
  std::string moveAnim;
  float moveSpeed = -1;
  MEMBERS(WalkStyle, moveAnim, moveSpeed)
};

/// Sends the actor to the event's position, and pauses the cut scene until they arrive. If the cut scene is
/// skipped, the actor is placed there immediately. Unused by this game.
class SetDestinationEvent : public TimelineActorSpringEvent, public WalkStyle {
 public:
  using MembersSelf = SetDestinationEvent;
  static void DescribeMembers(MemberDescription<SetDestinationEvent>& members);

 protected:
  bool IsLasting() const override { return true; }
  void OnTrigger() override;
  void OnEnd() override;

 private:
  /// Animator state that the actor changes to on arrival; empty keeps the current one.
  std::string _animatorStateName;
  float _transistionDuration = 0.25f;
  int32_t _layer = -1;
};

/// Sends the actor to the event's position, and pauses the cut scene until they arrive. Unlike
/// `SetDestinationEvent`, can't start an animation on arrival. If the cut scene is skipped or replayed, the
/// actor is placed there without a walk. Unused by this game.
class SetDestinationAutomaticallyEvent : public TimelineActorEvent, public WalkStyle {
 public:
  void Initialize(const Ref<SceneObject>&) override { isRunning = false; }
  void Trigger(const Ref<SceneObject>& actor) override;
  void Skip(const Ref<SceneObject>& actor) override;
  void Stop(const Ref<SceneObject>& actor) override { Skip(actor); }

  using MembersSelf = SetDestinationAutomaticallyEvent;
  static void DescribeMembers(MemberDescription<SetDestinationAutomaticallyEvent>& members);

 protected:
  bool IsLasting() const override { return true; }

 private:
  void OnMoveFinish();
  bool isRunning = false;
};

/// Sends the actor towards the event's position for `duration` seconds. The actor then stops wherever they
/// are. Unused by this game.
class SetDestinationObjectEvent : public TimelineActorAction {
 public:
  float speed = 1;

  SetDestinationObjectEvent() { duration = 3; }
  void Trigger(const Ref<SceneObject>& actor) override;
  void End(const Ref<SceneObject>& actor) override;

  DERIVED_MEMBERS(SetDestinationObjectEvent, TimelineActorAction, speed)
};

/// Places the actor at a random position within `radius` around the local position of the event's object. If
/// `localPos` is true, the result becomes the actor's local position, otherwise their world position.
class SetCircleRandomPositionEvent : public TimelineActorEvent {
 public:
  float radius = 0;
  bool localPos = false;

  void Trigger(const Ref<SceneObject>& actor) override;

  DERIVED_MEMBERS(SetCircleRandomPositionEvent, TimelineItem, radius, localPos)

 protected:
  bool IsLasting() const override { return true; }
};

/// Starts the action of a `MapPoint`, a place where characters do something on the map. The actor is the
/// `MapPoint`. The action begins as soon as its characters are free.
class SetMapPointEvent : public TimelineActorEvent {
 public:
  void Trigger(const Ref<SceneObject>& actor) override;

  DERIVED_MEMBERS(SetMapPointEvent, TimelineItem)

 protected:
  bool IsLasting() const override { return true; }
};

class MapCharactorPlayAnimationEvent : public TimelineActorEvent {
 public:
  std::string StateName;

  void Trigger(const Ref<SceneObject>& actor) override;

  DERIVED_MEMBERS(MapCharactorPlayAnimationEvent, TimelineItem, StateName)
};

/// Plays a skeletal animation on all `SkeletalAnim` components of the actor and its descendants.
class SkeletonAnimationPlayAnimationEvent : public TimelineActorEvent {
 public:
  std::string animName;
  bool loop = false;
  float startTime = 0;

  void Trigger(const Ref<SceneObject>& actor) override;

  DERIVED_MEMBERS(SkeletonAnimationPlayAnimationEvent, TimelineItem, animName, loop, startTime)
};

/// Plays a skeletal animation on all `SkeletalAnim` components of the actor and its descendants. Plays
/// `animNameIfFinished2` if the task `taskId2` is finished, otherwise `animNameIfFinished1` if `taskId1` is
/// finished, otherwise `animNameDefault`. Unused by this game.
class SkeletonAnimationPlayAnimationIfTaskEvent : public TimelineActorEvent {
 public:
  bool loop = false;
  float startTime = 0;
  std::string animNameDefault;
  std::string taskId1, animNameIfFinished1;
  std::string taskId2, animNameIfFinished2;

  void Trigger(const Ref<SceneObject>& actor) override;

  DERIVED_MEMBERS(SkeletonAnimationPlayAnimationIfTaskEvent, TimelineItem, loop, startTime, animNameDefault,
                  taskId1, animNameIfFinished1, taskId2, animNameIfFinished2)
};

class SkeletalOneByOnePlayAnimationEvent : public TimelineActorEvent {
 public:
  void Trigger(const Ref<SceneObject>& actor) override;

  DERIVED_MEMBERS(SkeletalOneByOnePlayAnimationEvent, TimelineItem)
};

/// Marks an actor that should be kept when another scene is loaded. Nothing reads the mark.
/// Unused by this game.
class DontDestroyTransformItem : public Component {};
/// Adds a `DontDestroyTransformItem` to the actor. Unused by this game.
class DontDestroySceneObject : public TimelineActorEvent {
 public:
  void Trigger(const Ref<SceneObject>& actor) override;

  DERIVED_MEMBERS(DontDestroySceneObject, TimelineItem)
};

}  // namespace tansy
