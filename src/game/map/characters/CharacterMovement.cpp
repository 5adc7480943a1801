/*
 * Walks a character to a node and steers them on the way. `MoveTo` gives the agent a destination
 * and switches the animator to walking. `OnRootMotion` then turns the body and feeds the
 * animation's steps to the agent as its velocity, while `OnFrame` handles sharp turns and ends the
 * walk. A tapped object replaces the queued behaviours with such a walk, followed by its first cut
 * scene if it has one.
 */
#include "game/map/characters/CharacterMovement.h"

#include <algorithm>
#include <cmath>
#include <glm/gtc/quaternion.hpp>
#include <utility>

#include "engine/core/Clock.h"
#include "engine/core/Node.h"
#include "engine/effects/Animator.h"
#include "engine/walk/WalkAgent.h"
#include "game/shell/tools/BehaviourManager.h"
#include "game/story/cutscenes/CutscenePoint.h"
#include "game/story/cutscenes/PlayCutsceneBahaviour.h"

namespace tansy {

COMPONENT(CharacterMovement)
COMPONENT(CharacterUserInput)
MEMBERS_OF(CharacterUserInput, first)

namespace {

constexpr const char* Walk = "Walk";
/// The character turns in a single frame if they have to turn by more than this many degrees to follow their
/// path.
constexpr float SharpTurn = 70;
constexpr float DegreesPerSecond = 180;

void TurnBy(Node& node, float degrees) {
  node.SetRotation(glm::angleAxis(glm::radians(degrees), Vec3(0, 1, 0)) * node.Rotation());
}

}  // namespace

// --- Walking ------------------------------------------------------------------------------

void CharacterMovement::OnBegin() {
  _anim = Get<tansy::Animator>();
  _agent = Get<WalkAgent>();
  // `OnFrame` and `OnRootMotion` turn the character, so the agent must not turn them as well.
  if (_agent) _agent->SetTurnsBody(false);
  if (_anim) _anim->RootMoved.Add(this, &CharacterMovement::OnRootMotion);
}

void CharacterMovement::MoveTo(Ref<Node> target) {
  if (!target || !_agent || !_anim) return;
  _desitination = std::move(target);
  isWalking_ = true;
  _agent->SetDestination(_desitination->Position());
  _anim->SetBool(Walk, true);
}

bool CharacterMovement::IsDone() const {
  // A pending path counts as not done; otherwise, `OnFrame` could end a walk just after `MoveTo`
  // has begun it.
  return !_agent || (!_agent->PathPending() && _agent->RemainingDistance() <= _agent->StoppingDistance());
}

float CharacterMovement::GetAngleToDesiredForward() const {
  if (!_agent || _agent->DesiredVelocity() == Vec3(0)) return 0;
  const Vec3 ahead = glm::inverse(GetNode().Rotation()) * _agent->DesiredVelocity();
  // Forward is +z: a local direction of (1, 0, 0) gives 90 degrees.
  return glm::degrees(std::atan2(ahead.x, ahead.z));
}

void CharacterMovement::OnFrame() {
  if (!isWalking_) return;
  if (IsDone()) {
    isWalking_ = false;
    if (_desitination) GetNode().SetRotation(_desitination->Rotation());
    _desitination = {};
    _anim->SetBool(Walk, false);
  } else if (std::abs(GetAngleToDesiredForward()) > SharpTurn) {
    TurnBy(GetNode(), GetAngleToDesiredForward());
  }
}

void CharacterMovement::OnRootMotion(Vec3 step) {
  const float seconds = Clock::Dt();
  if (!_agent || seconds <= 0) return;
  const bool walks = _anim->CurrentState().IsName(Walk);
  const bool begins = _anim->NextState().IsName(Walk) && !_anim->CurrentState().IsName("Idle");
  if (walks || begins) {
    // In a frame of 0.02 seconds, an angle of 30 asks for 1500 degrees per second, is limited to
    // 180 and turns 3.6 degrees. An angle of 2 asks for 100 and is closed exactly, without
    // overshoot.
    const float rate = std::clamp(GetAngleToDesiredForward() / seconds, -DegreesPerSecond, DegreesPerSecond);
    TurnBy(GetNode(), rate * seconds);
  }
  _agent->SetVelocity(step / seconds);
}

void MoveBehaviour::Execute() {
  if (_movement) _movement->MoveTo(_destination);
}

void MoveBehaviour::Interrupt() {
  // The goal becomes the character's own place and rotation, so `OnFrame` can end the walk without
  // a turn.
  if (_movement) _movement->MoveTo(&_movement->GetNode());
}

// --- Taps ---------------------------------------------------------------------------------

void CharacterUserInput::OnBegin() {
  _behaviours = Get<BehaviourManager>();
  _movement = Get<CharacterMovement>();
  // Has to follow both lookups, because the call returns early while either is null.
  OnInteractableClick(first);
}

void CharacterUserInput::OnInteractableClick(Ref<SceneObject> object) {
  if (!object || !_behaviours || !_movement) return;
  _behaviours->Clear();
  _behaviours->Add(std::make_shared<MoveBehaviour>(_movement, &object->GetNode()));
  const Ref<CutscenePoint> point = object->Get<CutscenePoint>();
  if (point && !point->Cutscenes.empty())
    _behaviours->Add(std::make_shared<PlayCutsceneBahaviour>(point->Cutscenes.front()));
}

}  // namespace tansy
