/*
 * Moves, places and animates the actors of a cut scene. The walking items take the position of
 * their own object as the goal. Two of them hand `MapCharactorObject` a callback that ends the
 * wait, while the third steers a `WalkAgent` and doesn't pause the timeline itself. If one of the
 * first two walks is cut short, the actor is put at the goal, so the scene continues from the same
 * place with or without the walk. The other items act once, when they are triggered.
 */
#include "game/story/staging/PeopleEvents.h"

#include <cmath>
#include <numbers>
#include <utility>

#include "base/Random.h"
#include "engine/effects/Animator.h"
#include "engine/effects/SkeletalAnim.h"
#include "engine/walk/WalkAgent.h"
#include "game/map/characters/MapCharactorObject.h"
#include "game/map/objects/SkeletalAnimOneByOne.h"
#include "game/map/points/MapPoint.h"
#include "game/map/scene/MapManager.h"
#include "game/story/user/UserModel.h"
#include "toolkit/utils/CustomExtension.h"

namespace tansy {

COMPONENT(SetDestinationEvent)
COMPONENT(SetDestinationAutomaticallyEvent)
COMPONENT(SetDestinationObjectEvent)
COMPONENT(SetCircleRandomPositionEvent)
COMPONENT(SetMapPointEvent)
COMPONENT(MapCharactorPlayAnimationEvent)
COMPONENT(SkeletonAnimationPlayAnimationEvent)
COMPONENT(SkeletonAnimationPlayAnimationIfTaskEvent)
COMPONENT(SkeletalOneByOnePlayAnimationEvent)
COMPONENT(DontDestroyTransformItem)
COMPONENT(DontDestroySceneObject)

void SetDestinationEvent::DescribeMembers(MemberDescription<SetDestinationEvent>& members) {
  // The event has two bases with members of their own, so both are added here before the fields of
  // the event itself.
  members.AddBase<TimelineActorSpringEvent>();
  members.AddBase<WalkStyle>();
  members.Add<&SetDestinationEvent::_animatorStateName>("_animatorStateName");
  members.Add<&SetDestinationEvent::_transistionDuration>("_transistionDuration");
  members.Add<&SetDestinationEvent::_layer>("_layer");
}

void SetDestinationAutomaticallyEvent::DescribeMembers(
    MemberDescription<SetDestinationAutomaticallyEvent>& members) {
  members.AddBase<TimelineItem>();
  members.AddBase<WalkStyle>();
}

namespace {

// Returns null both for a null actor and for an actor without the component, so callers need only
// one test.
template <class T>
Ref<T> PartOf(const Ref<SceneObject>& actor) {
  return actor ? actor->Get<T>() : Ref<T>();
}

// Does nothing if the actor is null or has no animator.
void CrossFade(const Ref<SceneObject>& actor, const std::string& state, float seconds, int layer) {
  if (const Ref<Animator> animator = PartOf<Animator>(actor)) animator->CrossFade(state, seconds, layer);
}

// Starts the walk and then applies only the parts of the style that are set. With the defaults, an
// empty `moveAnim` and a `moveSpeed` of -1, the walker keeps its own animation and speed.
void SendTo(MapCharactorObject& walker, Node& place, const WalkStyle& style,
            MapCharactorObject::OnActionFinish arrived) {
  walker.MoveTo(place, std::move(arrived));
  if (!style.moveAnim.empty()) walker.SetCurrCharactorMoveAnimConfigItem(style.moveAnim);
  if (style.moveSpeed > 0) walker.SetSpeed(style.moveSpeed, false);
}

// Copies the rotation as well as the position, so the event's object also decides which way the
// actor faces.
void PutAt(const Ref<SceneObject>& actor, const Node& place) {
  if (!actor) return;
  actor->GetNode().SetPosition(place.Position());
  actor->GetNode().SetRotation(place.Rotation());
}

/// Plays a skeletal animation on all `SkeletalAnim` components of the actor and its descendants. Enables
/// those that were disabled.
void ShowFigures(const Ref<SceneObject>& actor, const std::string& name, bool loop, float startTime) {
  // `Search::All` is needed to reach the disabled components too. They are enabled before the
  // animation starts.
  for (const Ref<SkeletalAnim>& figure : actor->AllInChildren<SkeletalAnim>(Search::All))
    figure->SetEnabled(true);
  CustomExtension::ShowSkeletalAnim(actor, name, loop, startTime);
}

}  // namespace

// --- Walks --------------------------------------------------------------------------------

void SetDestinationEvent::OnTrigger() {
  const Ref<MapCharactorObject> walker = PartOf<MapCharactorObject>(Actor);
  // Without a walker no arrival would ever be reported, so the event ends at once instead of
  // holding the cut scene.
  if (!walker) return End();
  CrossFade(Actor, MapCharactorObject::StandAction, 0.1f, _layer);
  SendTo(*walker, GetNode(), *this, [self = Ref<SetDestinationEvent>(this)](MapCharactorObject&, bool) {
    // The walk may report its end when the event is already over, for example after a skip. The
    // test of `IsRunning` keeps such a late call from ending the event again.
    if (self && self->IsRunning()) self->End();
  });
}

void SetDestinationEvent::OnEnd() {
  const Ref<MapCharactorObject> walker = PartOf<MapCharactorObject>(Actor);
  if (!walker) return;
  // A walk that is still going on must stop before the actor is placed, or it would carry them
  // away from the goal. After a normal arrival, only the small difference in position and rotation
  // is corrected.
  if (walker->IsMovingStatus()) walker->StopMoving();
  PutAt(Actor, GetNode());
  if (!_animatorStateName.empty()) CrossFade(Actor, _animatorStateName, _transistionDuration, _layer);
}

void SetDestinationAutomaticallyEvent::Trigger(const Ref<SceneObject>& actor) {
  const Ref<MapCharactorObject> walker = PartOf<MapCharactorObject>(actor);
  // Outside normal playback there is no walk and no pause. `isRunning` stays false, so a later
  // `Skip` has nothing to undo.
  if (!walker || GetTimeline().PlayState() != Timeline::State::Playing) return PutAt(actor, GetNode());
  CrossFade(actor, MapCharactorObject::StandAction, 0.1f, -1);
  // True from the start of the walk until arrival or skip. It shows that this event still owes the
  // timeline a `Resume`.
  isRunning = true;
  SendTo(*walker, GetNode(), *this,
         [self = Ref<SetDestinationAutomaticallyEvent>(this)](MapCharactorObject&, bool) {
           if (self) self->OnMoveFinish();
         });
  GetTimeline().Pause();
}

void SetDestinationAutomaticallyEvent::OnMoveFinish() {
  // Clears the flag and resumes only if it was set. A callback that comes after `Skip`, or comes
  // twice, therefore can't resume a timeline that was paused for another reason.
  if (std::exchange(isRunning, false)) GetTimeline().Resume();
}

void SetDestinationAutomaticallyEvent::Skip(const Ref<SceneObject>& actor) {
  // The flag is cleared before `StopMoving`, so if stopping reports the end of the walk,
  // `OnMoveFinish` ignores it. `Stop` comes here too; after a finished walk it leaves the actor
  // where they are.
  if (!std::exchange(isRunning, false)) return;
  if (const Ref<MapCharactorObject> walker = PartOf<MapCharactorObject>(actor)) walker->StopMoving();
  PutAt(actor, GetNode());
}

void SetDestinationObjectEvent::Trigger(const Ref<SceneObject>& actor) {
  const Ref<WalkAgent> agent = PartOf<WalkAgent>(actor);
  if (!agent) return;
  agent->SetSpeed(speed);
  // The goal is read once. If the event's object moves later, the actor still heads for the old
  // position.
  agent->SetDestination(GetNode().Position());
}

void SetDestinationObjectEvent::End(const Ref<SceneObject>& actor) {
  // Drops the rest of the path, so an actor who hasn't reached the goal stays where the time ran
  // out.
  if (const Ref<WalkAgent> agent = PartOf<WalkAgent>(actor)) agent->ResetPath();
}

// --- Places -------------------------------------------------------------------------------

void SetCircleRandomPositionEvent::Trigger(const Ref<SceneObject>& actor) {
  if (!actor) return;
  const float angle = Random::Real(-1, 1) * std::numbers::pi_v<float>;
  const float distance = Random::Real(0, radius);
  // The direction has length 1 and no height, so `distance` is the true distance on the ground.
  // For an angle of half pi and a distance of 2, the offset is (2, 0, 0). A radius of 0 gives the
  // exact centre.
  const Vec3 place = GetNode().LocalPosition() + Vec3(std::sin(angle), 0, std::cos(angle)) * distance;
  if (localPos)
    actor->GetNode().SetLocalPosition(place);
  else
    actor->GetNode().SetPosition(place);
}

void SetMapPointEvent::Trigger(const Ref<SceneObject>& actor) {
  const Ref<MapManager> map = MapManager::Current();
  // Both the map and the point are required; if either is missing, nothing happens.
  if (const Ref<MapPoint> point = PartOf<MapPoint>(actor); map && point) map->SetNextPoints(point);
}

// --- Animations ---------------------------------------------------------------------------

void MapCharactorPlayAnimationEvent::Trigger(const Ref<SceneObject>& actor) {
  if (const Ref<MapCharactorObject> player = PartOf<MapCharactorObject>(actor))
    player->PlayAnim(StateName, /*loop=*/false, /*startTime=*/0);
}

void SkeletonAnimationPlayAnimationEvent::Trigger(const Ref<SceneObject>& actor) {
  if (actor) ShowFigures(actor, animName, loop, startTime);
}

void SkeletonAnimationPlayAnimationIfTaskEvent::Trigger(const Ref<SceneObject>& actor) {
  const Ref<MapManager> map = MapManager::Current();
  // Without a map no task counts as finished, which leads to `animNameDefault`.
  const auto isFinished = [&map](const std::string& task) { return map && map->User()->IsFinished(task); };
  // The second task is tested first, so it wins if both are finished.
  const std::string& name = isFinished(taskId2)   ? animNameIfFinished2
                            : isFinished(taskId1) ? animNameIfFinished1
                                                  : animNameDefault;
  // An empty name means no change, and there is no fallback. If `taskId2` is finished and
  // `animNameIfFinished2` is empty, the actor keeps its animation even if `animNameDefault` is
  // set.
  if (actor && !name.empty()) ShowFigures(actor, name, loop, startTime);
}

void SkeletalOneByOnePlayAnimationEvent::Trigger(const Ref<SceneObject>& actor) {
  if (!actor) return;
  for (const Ref<SkeletalAnimOneByOne>& parts : actor->AllInChildren<SkeletalAnimOneByOne>())
    parts->PlayAnim("", false, nullptr);
}

void DontDestroySceneObject::Trigger(const Ref<SceneObject>& actor) {
  // Triggering the event again finds the existing mark and doesn't add a second one.
  if (actor) actor->GetOrAdd<DontDestroyTransformItem>();
}

}  // namespace tansy
