#include "engine/walk/WalkAgent.h"

#include <utility>

#include "engine/core/Clock.h"
#include "engine/core/Node.h"
#include "engine/walk/WalkMesh.h"

namespace tansy {

COMPONENT(WalkAgent)
MEMBERS_OF(WalkAgent, speed_, stoppingDistance_, turnsBody_)

namespace {

/// How far from the ground an object may be and still stand on it.
constexpr float Reach = 0.5f;

}  // namespace

void WalkAgent::OnActivate() { onMesh_ = WalkMesh::Nearest(GetNode().Position(), Reach).has_value(); }

void WalkAgent::OnDeactivate() {
  ResetPath();
  onMesh_ = false;
}

void WalkAgent::SetDestination(Vec3 point) {
  destination_ = point;
  corners_ = WalkMesh::FindWay(GetNode().Position(), point);
  hasPath_ = true;
  Aim();
}

void WalkAgent::ResetPath() {
  corners_.clear();
  hasPath_ = false;
  desired_ = velocity_ = Vec3(0);
  isPushed_ = false;
}

float WalkAgent::RemainingDistance() const {
  float distance = 0;
  Vec3 from = GetNode().Position();
  for (const Vec3 corner : corners_) {
    distance += glm::distance(from, corner);
    from = corner;
  }
  return distance;
}

void WalkAgent::SetVelocity(Vec3 velocity) {
  velocity_ = velocity;
  isPushed_ = true;
}

void WalkAgent::Aim() {
  const Vec3 way = corners_.empty() ? Vec3(0) : corners_.front() - GetNode().Position();
  const float length = glm::length(way);
  desired_ = length > 0 ? way * (speed_ / length) : Vec3(0);
}

void WalkAgent::OnFrame() {
  Aim();
  if (!std::exchange(isPushed_, false)) velocity_ = desired_;
  if (corners_.empty()) return;
  Vec3 place = GetNode().Position();
  // What a step has left after one corner leads on towards the next.
  for (float left = glm::length(velocity_) * Clock::Dt(); left > 0 && !corners_.empty();) {
    const Vec3 way = corners_.front() - place;
    const float length = glm::length(way);
    if (length > left) {
      place += way * (left / length);
      break;
    }
    place = corners_.front();
    left -= length;
    corners_.erase(corners_.begin());
  }
  GetNode().SetPosition(place);
  const Vec3 ahead(desired_.x, 0, desired_.z);
  if (turnsBody_ && glm::length(ahead) > 0) GetNode().LookAlong(ahead);
  Aim();
}

}  // namespace tansy
