// How the characters of the map walk and turn.

#include "game/map/characters/MapCharactorObject.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "base/Errors.h"
#include "base/Random.h"
#include "engine/core/Clock.h"
#include "engine/core/SceneObject.h"
#include "engine/effects/Animator.h"
#include "engine/walk/WalkAgent.h"
#include "engine/walk/WalkMesh.h"
#include "game/map/characters/AnimatorExtension.h"

namespace tansy {

namespace {

constexpr float DegreesPerSecond = 360;
// In seconds. Even a turn by 0 degrees needs a positive length, because `AdvanceTurn` ignores
// lengths of 0 or less and its callback would never be called.
constexpr float ShortestTurn = 0.01f;
/// If the angle between the character's velocity and the direction that they face is at least this many
/// degrees, the path is steep enough for the animations of walking on stairs.
constexpr float SteepFrom = 30;
constexpr float ChangeOfStep = 0.2f;

float DegreesBetween(Vec3 a, Vec3 b) {
  const float length = glm::length(a) * glm::length(b);
  // A zero vector has no direction and gives 0. Rounding can push the cosine just past 1, where
  // `acos` returns NaN, hence the clamp.
  return length > 0 ? glm::degrees(std::acos(std::clamp(glm::dot(a, b) / length, -1.0f, 1.0f))) : 0;
}

float DegreesBetween(Quaternion a, Quaternion b) {
  // A quaternion and its negative describe the same rotation, so the sign is dropped.
  const float likeness = std::abs(glm::dot(a, b));
  return likeness > 0.999999f ? 0 : glm::degrees(2 * std::acos(likeness));
}

}  // namespace

MapCharactorObject::MoveTarget MapCharactorObject::MoveTarget::FromTransfrom(const Ref<Node>& node) {
  if (!node) throw ArgumentError("There is no place to go to.");
  return {node->Position(), node->Rotation()};
}

void MapCharactorObject::MoveTo(Ref<Node> target, OnActionFinish onFinish) {
  // The old move must end before the new one is stored, since `MoveFinish` clears `hasTarget_` and
  // `_onMoveFinish`.
  MoveFinish(true);
  hasTarget_ = target.Exists();
  if (hasTarget_) _moveTarget = MoveTarget::FromTransfrom(target);
  _onMoveFinish = std::move(onFinish);
}

void MapCharactorObject::MoveTo(Vec3 position, Quaternion rotation, OnActionFinish onFinish) {
  MoveFinish(true);
  hasTarget_ = true;
  _moveTarget = {position, rotation};
  _onMoveFinish = std::move(onFinish);
}

void MapCharactorObject::StopMoving() {
  // Dropped first, so that the `MoveFinish` inside `MoveTo` finds no callback to call.
  _onMoveFinish = nullptr;
  MoveTo(nullptr, nullptr);
}

void MapCharactorObject::MoveFinish(bool interrupted) {
  // On arrival, the character makes a last turn. If it is still in progress, end it first; its callback calls
  // this function again.
  if (IsMoveRoate()) return RotateFinish(interrupted);
  _currCharactorMoveAnimConfigItem = nullptr;
  animator_->SetSpeed(1);
  hasTarget_ = false;
  agent_->SetEnabled(false);
  // Emptied before the call, so that a callback can start the next move and store its own callback
  // without losing it.
  if (const OnActionFinish finish = std::exchange(_onMoveFinish, nullptr)) finish(*this, interrupted);
}

bool MapCharactorObject::IsMovingDone() const {
  return !agent_->PathPending() && agent_->RemainingDistance() <= agent_->StoppingDistance();
}

void MapCharactorObject::RotateTo(Quaternion rotation, OnActionFinish onFinish) {
  RotateFinish(true);
  const float degrees = DegreesBetween(GetNode().Rotation(), rotation);
  _rotateTarget = rotation;
  // A turn by 90 degrees takes 0.25 seconds.
  _rotateTimeLength = std::max(degrees / DegreesPerSecond, ShortestTurn);
  _rotateTimeCount = 0;
  _onRotateFinishAction = std::move(onFinish);
}

void MapCharactorObject::RotateFinish(bool interrupted) {
  _rotateTimeLength = -1;
  _rotateTimeCount = 0;
  isClosingTurn_ = false;
  if (const OnActionFinish finish = std::exchange(_onRotateFinishAction, nullptr)) finish(*this, interrupted);
}

// --- The frame --------------------------------------------------------------------------

void MapCharactorObject::Step() {
  if (IsPuase()) return;
  // Skips one step after a change of animation, as the animator may still report the old state.
  // The turn below goes on regardless.
  if (!std::exchange(_justChangeAnim, false)) {
    const auto state = AnimatorExtension::GetEffectiveAnimatorStateInfo(*animator_, 0);
    std::string animation;
    if (state.IsName(SitAction)) {
      if (hasTarget_) PlayAnim(StandUpAction, /*loop=*/false, /*startTime=*/0);
    } else if (state.IsName(StandAction)) {
      // `false` is needed here: Stand is no move animation, so with the check the character would
      // keep standing.
      if (hasTarget_) SetSpeed(agent_->Speed(), false);
    } else if (CharactorMoveAnimConfig::Current().IsMoveReturnAnim(ID(), state, animation)) {
      UpdateWalk(animation);
    }
  }
  AdvanceTurn();
}

// Runs once per step while a move animation plays, and takes one phase each time: stand still
// without a target, put the agent on the walk mesh, finish on arrival, or steer.
void MapCharactorObject::UpdateWalk(const std::string& animation) {
  _currMoveAnim = animation;
  RefixWalkAnim();
  if (!hasTarget_) {
    MoveFinish(true);
    PlayAnim(StandAction, /*loop=*/true, /*startTime=*/0);
  } else if (!agent_->Enabled()) {
    PutOnWalkMesh();
    agent_->SetDestination(_moveTarget.Position);
  } else if (IsMovingDone()) {
    FinishWalk();
  } else {
    SetCurrCharactorMoveAnimConfigItem(_currMoveAnim);
    const Vec3 desired = agent_->DesiredVelocity();
    const Vec3 ahead(desired.x, 0, desired.z);
    if (glm::length(agent_->Velocity()) < agent_->Speed() && glm::length(ahead) > 0.00001f)
      GetNode().LookAlong(ahead);
    const float length = glm::length(desired);
    // Keeps the desired direction but goes at full speed: (0.3, 0, 0.4) at speed 2 becomes (1.2,
    // 0, 1.6).
    agent_->SetVelocity(length > 0.00001f ? desired * (agent_->Speed() / length) : Vec3(0));
    animator_->SetSpeed(_moveAnimatorSpeed);
  }
}

void MapCharactorObject::PutOnWalkMesh() {
  constexpr int tries = 10;
  constexpr float around = 2, reach = 1;
  agent_->SetEnabled(true);
  if (agent_->OnMesh()) return;
  std::optional<Vec3> ground;
  // Each try looks within 1 unit of a random point up to 2 units away. If all ten fail, the
  // character jumps to the target.
  for (int i = 0; i < tries && !ground; ++i)
    ground = WalkMesh::Nearest(GetNode().Position() + Random::InUnitSphere() * around, reach);
  GetNode().SetPosition(ground ? *ground : _moveTarget.Position);
  // Switched off and on again so that the agent starts from the node's new position.
  agent_->SetEnabled(false);
  agent_->SetEnabled(true);
}

void MapCharactorObject::FinishWalk() {
  GetNode().SetPosition(_moveTarget.Position);
  RotateTo(_moveTarget.Rotation,
           [](MapCharactorObject& character, bool interrupted) { character.MoveFinish(interrupted); });
  // Set after `RotateTo`, which clears it. From here on, `IsMoveRoate` keeps the move going
  // although `hasTarget_` is false, and `_onMoveFinish` waits for the end of the turn.
  isClosingTurn_ = true;
  hasTarget_ = false;
  agent_->SetEnabled(false);
  PlayAnim(StandAction, /*loop=*/true, /*startTime=*/0);
}

void MapCharactorObject::AdvanceTurn() {
  if (_rotateTimeLength <= 0) return;
  _rotateTimeCount += Clock::Dt();
  if (_rotateTimeCount > _rotateTimeLength) {
    GetNode().SetRotation(_rotateTarget);
    RotateFinish(false);
  } else {
    // Starts from the current rotation, not from the one at the beginning, so the turn isn't even:
    // of 180 degrees, steps of 0.1 seconds leave 144, 86.4 and then 34.56 degrees.
    GetNode().SetRotation(
        glm::slerp(GetNode().Rotation(), _rotateTarget, _rotateTimeCount / _rotateTimeLength));
  }
}

void MapCharactorObject::RefixWalkAnim() {
  const auto item = CurrCharactorMoveAnimConfigItem();
  if (!item || (!item->runAnim.empty() && item->runAnim == _currMoveAnim)) return;
  const Vec3 velocity = agent_->Velocity();
  // A steep path alone isn't enough: on a slope without stairs, characters use their normal walk animation.
  const bool isSteep =
      DegreesBetween(velocity, GetNode().Forward()) >= SteepFrom && WalkMesh::IsStairs(GetNode().Position());
  // A velocity of (0, -1, 1) with a forward direction of (0, 0, 1) makes 45 degrees, so on stairs
  // it counts as going down. Without a stairs animation, the character walks normally.
  const std::string& animation =
      isSteep && velocity.y < 0 && !item->DecenStairsAnim.empty()   ? item->DecenStairsAnim
      : isSteep && velocity.y > 0 && !item->ClimbStairsAnim.empty() ? item->ClimbStairsAnim
                                                                    : item->walkAnim;
  // Bypasses `PlayAnim`, so that a change of step says no line and doesn't make `Step` skip a
  // frame. The check keeps the fade from starting again in each step.
  if (!IsAnim({animation})) animator_->CrossFade(animation, ChangeOfStep);
}

}  // namespace tansy
