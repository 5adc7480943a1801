#pragma once

#include <string>

#include "game/story/staging/TimelineSpringEvent.h"

namespace tansy {

class MapCharactorObject;

// How the people of a scene walk and move. A walk leads to the place of its event's object.

/// How somebody walks to an event's place: empty and 0 leave it to him.
struct WalkStyle {
  std::string moveAnim;
  float moveSpeed = -1;
  MEMBERS(WalkStyle, moveAnim, moveSpeed)
};

/// The scene waits until he has arrived. Whoever skips it finds him there.
class SetDestinationEvent : public TimelineActorSpringEvent, public WalkStyle {
 public:
  using MembersSelf = SetDestinationEvent;
  static void DescribeMembers(MemberDescription<SetDestinationEvent>& members);

 protected:
  bool IsLasting() const override { return true; }
  void OnTrigger() override;
  void OnEnd() override;

 private:
  /// What he does when he is there.
  std::string _animatorStateName;
  float _transistionDuration = 0.25f;
  int32_t _layer = -1;
};

/// The same, but only a scene that simply plays lets him walk.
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

/// He is on his way for as long as it lasts, and stops where he is then.
class SetDestinationObjectEvent : public TimelineActorAction {
 public:
  float speed = 1;

  SetDestinationObjectEvent() { duration = 3; }
  void Trigger(const Ref<SceneObject>& actor) override;
  void End(const Ref<SceneObject>& actor) override;

  DERIVED_MEMBERS(SetDestinationObjectEvent, TimelineActorAction, speed)
};

/// Puts him somewhere within a circle.
class SetCircleRandomPositionEvent : public TimelineActorEvent {
 public:
  float radius = 0;
  bool localPos = false;

  void Trigger(const Ref<SceneObject>& actor) override;

  DERIVED_MEMBERS(SetCircleRandomPositionEvent, TimelineItem, radius, localPos)

 protected:
  bool IsLasting() const override { return true; }
};

/// The actor is a point of the map, where something happens next.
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

/// All figures below the actor play it.
class SkeletonAnimationPlayAnimationEvent : public TimelineActorEvent {
 public:
  std::string animName;
  bool loop = false;
  float startTime = 0;

  void Trigger(const Ref<SceneObject>& actor) override;

  DERIVED_MEMBERS(SkeletonAnimationPlayAnimationEvent, TimelineItem, animName, loop, startTime)
};

/// What they play depends on two tasks; the second one rules.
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

/// Marks an actor that outlives a change of the scene.
class DontDestroyTransformItem : public Component {};
class DontDestroySceneObject : public TimelineActorEvent {
 public:
  void Trigger(const Ref<SceneObject>& actor) override;

  DERIVED_MEMBERS(DontDestroySceneObject, TimelineItem)
};

}  // namespace tansy
