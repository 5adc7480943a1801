#pragma once

#include "engine/core/SceneObject.h"
#include "game/shell/tools/IBehaviour.h"

namespace tansy {

class Animator;
class BehaviourManager;
class WalkAgent;

/// Walks a figure by the movement in its own animation: the `WalkAgent` finds the way, and the steps of the
/// state "Walk" move the figure along it.
class CharacterMovement : public Component {
 public:
  /// Walks to the node and then turns like it. If the target is the figure's own node, stops the walk.
  void MoveTo(Ref<Node> target);
  bool IsDone() const;
  /// Returns the angle between the figure's direction and the way to go, in degrees around the vertical axis.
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

/// One walk, as a step in a figure's plan.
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

/// Sends the figure to an object that the player has tapped, and plays the object's cut scene there.
class CharacterUserInput : public Component {
 public:
  /// Where the figure goes at the start; may be null.
  Ref<SceneObject> first;

  /// Cancels what the figure is doing, and sends it to the object.
  void OnInteractableClick(Ref<SceneObject> object);

  void OnBegin() override;

  HAS_MEMBERS(CharacterUserInput)

 private:
  Ref<BehaviourManager> _behaviours;
  Ref<CharacterMovement> _movement;
};

}  // namespace tansy
