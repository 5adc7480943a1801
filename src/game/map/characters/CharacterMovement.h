#pragma once

#include "engine/core/SceneObject.h"
#include "game/shell/tools/IBehaviour.h"

namespace tansy {

class Animator;
class BehaviourManager;
class WalkAgent;

/// Walks a figure that strides by its own animation: the agent finds the way, the steps of the
/// state "Walk" carry it along.
class CharacterMovement : public Component {
 public:
  /// It ends turned like the node. Its own node stops it where it stands.
  void MoveTo(Ref<Node> target);
  bool IsDone() const;
  /// Degrees around the vertical, from where it looks to where it wants to go.
  float GetAngleToDesiredForward() const;
  const Ref<tansy::Animator>& Animator() const { return _anim; }
  const Ref<WalkAgent>& NavMeshAgent() const { return _agent; }

  void OnBegin() override;
  void OnFrame() override;

 private:
  void OnRootMotion(Vec3 step);

  Ref<tansy::Animator> _anim;
  Ref<WalkAgent> _agent;
  Ref<Node> _desitination;
  bool isWalking_ = false;
};

/// One walk, as a step of a figure's plan.
class MoveBehaviour : public IBehaviour {
 public:
  MoveBehaviour(Ref<CharacterMovement> movement, Ref<Node> destination)
      : _destination(std::move(destination)), _movement(std::move(movement)) {}

  void Execute() override;
  void Interrupt() override;
  bool IsDone() override { return !_movement || _movement->IsDone(); }

 private:
  Ref<Node> _destination;
  Ref<CharacterMovement> _movement;
};

/// Lets the player send the figure to a thing, where it plays the thing's scene.
class CharacterUserInput : public Component {
 public:
  /// Where it goes by itself when it comes.
  Ref<SceneObject> first;

  /// What it does now ends.
  void OnInteractableClick(Ref<SceneObject> object);

  void OnBegin() override;

  HAS_MEMBERS(CharacterUserInput)

 private:
  Ref<BehaviourManager> _behaviours;
  Ref<CharacterMovement> _movement;
};

}  // namespace tansy
