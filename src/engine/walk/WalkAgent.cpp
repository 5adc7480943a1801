#include "engine/walk/WalkAgent.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <utility>

#include "base/RunState.h"
#include "engine/core/Clock.h"
#include "engine/core/Node.h"
#include "engine/core/SceneObject.h"
#include "engine/walk/WalkMesh.h"

namespace tansy {

COMPONENT(WalkAgent)
MEMBERS_OF(WalkAgent, speed_, stoppingDistance_, turnsBody_, radius_)

namespace {

/// Greatest distance from the ground, in world units, at which an object counts as standing on it.
constexpr float Reach = 0.5f;

/// All agents, including the ones that stand still.
RunState<std::vector<Ref<WalkAgent>>> Everybody;

}  // namespace

void WalkAgent::OnCreate() { Everybody->push_back(this); }
void WalkAgent::OnDispose() { std::erase(*Everybody, this); }

void WalkAgent::OnActivate() { onMesh_ = WalkMesh::Nearest(GetNode().Position(), Reach).has_value(); }

void WalkAgent::OnDeactivate() {
  ResetPath();
  onMesh_ = false;
}

void WalkAgent::SetDestination(Vec3 point) {
  destination_ = point;
  corners_ = WalkMesh::FindWay(GetNode().Position(), point);
  hasPath_ = true;
  UpdateDesiredVelocity();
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

void WalkAgent::UpdateDesiredVelocity() {
  const Vec3 way = corners_.empty() ? Vec3(0) : corners_.front() - GetNode().Position();
  const float length = glm::length(way);
  desired_ = length > 0 ? way * (speed_ / length) : Vec3(0);
}

Vec2 WalkAgent::WayAside(Vec2 place, float& pace) const {
  const Vec2 way = Vec2(corners_.front()) - place;
  const float length = glm::length(way);
  // Near its next corner, the agent no longer steps aside for others. Otherwise it might never reach the
  // corner.
  if (radius_ <= 0 || length < 2 * radius_) return {0, 0};
  const auto isGround = [](Vec2 point) { return WalkMesh::IsClear(Vec3(point, 0), Vec3(point, 0)); };
  const Vec2 ahead = way / length, right(ahead.y, -ahead.x);
  Vec2 aside(0, 0);
  // If the next corner is the destination, ignore agents behind it. A character that walks up to another one
  // to meet them must not step aside for them.
  float nearest = corners_.size() == 1 ? length : std::numeric_limits<float>::max();
  for (const Ref<WalkAgent>& other : *Everybody) {
    if (other == this || !other || !other->Object().ActiveInScene()) continue;
    const Vec2 there(other->GetNode().Position()), apart = place - there;
    const float room = radius_ + other->radius_, before = -glm::dot(apart, ahead),
                beside = glm::dot(apart, right);
    if (before < -room / 2 || before > std::min(3 * room, nearest) || std::abs(beside) >= room) continue;
    nearest = before;
    // Pass the other agent on the side on which this agent already is, or on the right if the two meet
    // head-on. If there is no ground on that side, it depends on the other agent: if it is walking, stay on
    // the path, since it will step aside itself; if it stands, pass it on the other side.
    const Vec2 side = beside > -0.01f ? right : -right;
    aside = isGround(there + side * room * 0.8f) ? side : other->HasPath() ? Vec2(0, 0) : -side;
    pace = before > 0 ? std::clamp(before / room - 0.5f, 0.3f, 1.0f) : 1;
  }
  return isGround(place + aside * speed_ * Clock::Dt()) ? aside : Vec2(0, 0);
}

void WalkAgent::OnFrame() {
  UpdateDesiredVelocity();
  if (!std::exchange(isPushed_, false)) velocity_ = desired_;
  if (corners_.empty()) return;
  Vec3 place = GetNode().Position();
  // Skip a corner if the agent is near it and can walk straight to the next one. Otherwise an agent that has
  // stepped aside would turn back to the corner.
  while (corners_.size() > 1 && glm::distance(place, corners_[0]) < 2 * radius_ &&
         WalkMesh::IsClear(place, corners_[1]))
    corners_.erase(corners_.begin());
  float pace = 1;
  if (const Vec2 aside = WayAside(Vec2(place), pace); aside != Vec2(0, 0)) {
    place = WalkMesh::Nearest(place + Vec3(aside * speed_ * Clock::Dt(), 0), radius_).value_or(place);
    isOffWay_ = true;
  } else if (std::exchange(isOffWay_, false) && !WalkMesh::IsClear(place, corners_.front())) {
    corners_ = WalkMesh::FindWay(place, destination_);
  }
  // If a corner is reached before the step is complete, the rest of the step leads towards the next corner.
  for (float left = glm::length(velocity_) * pace * Clock::Dt(); left > 0 && !corners_.empty();) {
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
  UpdateDesiredVelocity();
}

}  // namespace tansy
