#pragma once

#include <vector>

#include "engine/core/Component.h"

namespace tansy {

/// Walks its object over the ground to a destination, and passes other agents that stand or walk in its way.
/// Disabling the agent or its object ends the walk: call `SetDestination` again after enabling it.
class WalkAgent final : public Component {
 public:
  /// Speed in world units per second.
  float Speed() const { return speed_; }
  void SetSpeed(float speed) { speed_ = speed; }
  /// The remaining distance, in world units, at which callers treat the agent as arrived. The agent itself
  /// walks on to the exact destination.
  float StoppingDistance() const { return stoppingDistance_; }
  /// Sets whether the agent turns its object in the direction in which it walks.
  void SetTurnsBody(bool on) { turnsBody_ = on; }

  void SetDestination(Vec3 point);
  void ResetPath();
  bool HasPath() const { return hasPath_; }
  /// Always false: `SetDestination` finds the path before it returns.
  bool PathPending() const { return false; }
  /// Returns the length of the remaining path; 0 without a path.
  float RemainingDistance() const;

  /// The velocity with which the agent would walk to the next corner of its path at full speed.
  Vec3 DesiredVelocity() const { return desired_; }
  /// The velocity set by `SetVelocity` for this frame, or else the desired one.
  Vec3 Velocity() const { return velocity_; }
  /// Sets how fast the agent walks for one frame. The direction is ignored: the agent stays on its path.
  void SetVelocity(Vec3 velocity);
  /// Whether the object stood on the ground when the agent was enabled.
  bool OnMesh() const { return onMesh_; }

  void OnCreate() override;
  void OnActivate() override;
  void OnDeactivate() override;
  void OnFrame() override;
  void OnDispose() override;

  HAS_MEMBERS(WalkAgent)

 private:
  void UpdateDesiredVelocity();
  /// Returns the direction in which the agent steps aside to pass another agent, or zero if it stays on its
  /// path. If another agent is in the way, sets `pace` to a factor for this agent's speed.
  Vec2 WayAside(Vec2 place, float& pace) const;

  float speed_ = 1;
  float stoppingDistance_ = 0.05f;
  bool turnsBody_ = false;
  /// Radius in world units. While two agents pass each other, their distance is about the sum of their radii.
  /// With a radius of 0, the agent doesn't step aside for others.
  float radius_ = 0.2f;

  Vec3 destination_{0};
  std::vector<Vec3> corners_;
  bool hasPath_ = false;
  bool onMesh_ = false;
  Vec3 desired_{0};
  Vec3 velocity_{0};
  bool isPushed_ = false;
  /// Whether the agent has left its path to make way for another one.
  bool isOffWay_ = false;
};

}  // namespace tansy
