#pragma once

#include "engine/core/SceneObject.h"
#include "game/shell/tools/IBehaviour.h"

namespace tansy {

class Animator;
class BehaviourManager;
class WalkAgent;

/// Moves a character by root motion: the `WalkAgent` finds the way, and the animation of the animator's state
/// "Walk" determines how far the character moves in each frame.
class CharacterMovement : public Component {
 public:
  /// Makes the character walk to the node, and turn to the node's rotation on arrival. If `target` is the
  /// character's own node, ends the walk.
  void MoveTo(Ref<Node> target);
  bool IsDone() const;
  /// Returns the angle from the direction that the character faces to the direction of their path, in degrees
  /// around the vertical axis.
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

/// A walk to a node, as a behaviour that `BehaviourManager` can queue.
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

/// Sends the character to an object that the player has tapped, and plays the object's cut scene there.
class CharacterUserInput : public Component {
 public:
  /// The first object to which the character goes, without a tap by the player; may be null.
  Ref<SceneObject> first;

  /// Cancels what the character is doing, and sends them to the object.
  void OnInteractableClick(Ref<SceneObject> object);

  void OnBegin() override;

  HAS_MEMBERS(CharacterUserInput)

 private:
  Ref<BehaviourManager> _behaviours;
  Ref<CharacterMovement> _movement;
};

}  // namespace tansy
