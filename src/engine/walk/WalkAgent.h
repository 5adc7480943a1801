#pragma once

#include <vector>

#include "engine/core/Component.h"

namespace tansy {

/// Walks its object over the ground to where it is told, and passes beside others who stand or
/// walk in its way. While it is disabled others may put the object anywhere; enabled again, it goes
/// on from there.
class WalkAgent final : public Component {
 public:
  /// Units of the world in a second.
  float Speed() const { return speed_; }
  void SetSpeed(float speed) { speed_ = speed; }
  /// How near to the destination it ends.
  float StoppingDistance() const { return stoppingDistance_; }
  /// Whether it turns its object the way that it walks.
  void SetTurnsBody(bool on) { turnsBody_ = on; }

  void SetDestination(Vec3 point);
  void ResetPath();
  bool HasPath() const { return hasPath_; }
  /// Ways are found at once.
  bool PathPending() const { return false; }
  /// Along the way; 0 without one.
  float RemainingDistance() const;

  /// How fast it wants to go, and where; how fast it does go. What is set holds for one frame.
  Vec3 DesiredVelocity() const { return desired_; }
  Vec3 Velocity() const { return velocity_; }
  void SetVelocity(Vec3 velocity);
  /// Whether it stood on the ground when it was enabled.
  bool OnMesh() const { return onMesh_; }

  void OnCreate() override;
  void OnActivate() override;
  void OnDeactivate() override;
  void OnFrame() override;
  void OnDispose() override;

  HAS_MEMBERS(WalkAgent)

 private:
  void Aim();
  /// The side on which to pass who is in the way, and how fast; none when the way is free.
  Vec2 WayAside(Vec2 place, float& pace) const;

  float speed_ = 1;
  float stoppingDistance_ = 0.05f;
  bool turnsBody_ = false;
  /// The room that it leaves around itself; with 0 it walks through everybody.
  float radius_ = 0.2f;

  Vec3 destination_{0};
  std::vector<Vec3> corners_;
  bool hasPath_ = false;
  bool onMesh_ = false;
  Vec3 desired_{0};
  Vec3 velocity_{0};
  bool isPushed_ = false;
  /// It has made way for somebody.
  bool isOffWay_ = false;
};

}  // namespace tansy
