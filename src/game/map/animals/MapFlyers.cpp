#include "game/map/animals/MapFlyers.h"

#include <cmath>
#include <utility>

#include "base/Random.h"
#include "engine/core/Clock.h"
#include "engine/tween/Sequence.h"
#include "engine/ui/Renderer.h"
#include "game/map/animals/MapAnimalPoints.h"

namespace tansy {

COMPONENT(MapBird)
COMPONENT(MapButterfly)
COMPONENT(MapBee)

namespace {

bool IsPerson(const Component& other) { return other.Object().Tag() == "Player"; }

/// Drawing order during a flight: above everything that stands on the map, below clouds and stars.
constexpr int FlightOrder = 5;

/// Mirrors the animal if the target lies to its right, since its picture looks to the left.
void LookTo(Node& animal, Vec3 target) {
  const Vec3 scale = animal.LocalScale();
  const float side = target.x > animal.Position().x ? -1.0f : 1.0f;
  animal.SetLocalScale({side * std::abs(scale.x), scale.y, scale.z});
}

}  // namespace

void MapBird::Init(Ref<MapAnimalArea> area, BirdType type, MapAnimalGenerateSource source) {
  source_ = source;
  Object().SetName(EnumText(type));
  if (const Ref<MapBirdPoint> point = area->GetRandomMapBirdPoint(nullptr, type))
    GetNode().SetPosition(point->GetRandomPosition());
}

// --- Butterflies --------------------------------------------------------------------------

void MapButterfly::Init(Ref<MapAnimalArea> area) {
  area_ = area;
  order_ = GetOrAdd<SortingGroup>();
  point_ = area->GetRandomMapButterflyPoint(nullptr);
  if (point_) GetNode().SetPosition(point_->GetRandomPosition());
}

void MapButterfly::OnTriggerEnter(Component& other) {
  if (IsPerson(other)) Fly();
}

void MapButterfly::Fly() {
  if (isInAir_ || !area_) return;
  point_ = area_->GetRandomMapButterflyPoint(point_);
  if (!point_) return;
  isInAir_ = true;
  order_->SetSortingOrder(FlightOrder);
  const Vec3 start = GetNode().Position(), end = point_->GetRandomPosition();
  const float way = glm::length(end - start);
  const float seconds = way * FlyTimeRate + Random::Real(0.2f, 0.5f) + Random::Real(0.2f, 0.5f);
  // The path of the flight is an arc that bends upwards, and to the left or right at random.
  const float bend = Random::Real(0.3f, 1.2f) * (Random::Int(0, 99) % 2 == 0 ? -1.0f : 1.0f);
  const Vec3 via = (start + end) / 2.0f + Vec3(0, std::abs(bend) * 0.6f + 0.3f, 0) + Vec3(bend * 0.4f, 0, 0);
  place_ = start;
  Tween::Arc(GetNode(), via, end, seconds).Ease(Ease::InOutSine).OnComplete(this, &MapButterfly::Land);
}

void MapButterfly::OnLateFrame() {
  if (!isInAir_) return;
  const Vec3 here = GetNode().Position(), way = here - std::exchange(place_, here);
  // Turns the butterfly in the direction of its flight. The head is at the top of the picture.
  if (way.x != 0 || way.y != 0)
    GetNode().SetLocalRotation(Node::FromEuler({0, 0, glm::degrees(std::atan2(-way.x, way.y))}));
}

void MapButterfly::Land() {
  isInAir_ = false;
  order_->SetSortingOrder(0);
}

// --- Bees ---------------------------------------------------------------------------------

void MapBee::Init(Ref<MapAnimalArea> area) {
  area_ = area;
  figure_ = Object().GetInChildren<SkeletalAnim>();
  GetNode().SetLocalRotation(Node::FromEuler({0, 0, Random::Int(0, 1) == 1 ? Tilt : -Tilt}));
  point_ = area->GetRandomMapBeePoint(nullptr);
  if (!point_) return;
  GetNode().SetPosition(point_->GetRandomPosition());
  const auto* const flower = dynamic_cast<const MapBeeFlyPoint*>(point_.Get());
  if (flower && flower->isIdlePoint)
    SetState(BeeState::FlyIdle);
  else
    Fly();
}

void MapBee::SetState(BeeState state) {
  state_ = state;
  if (figure_) figure_->Play(0, state == BeeState::Idle ? IdelAnim : FlyAnim, true);
  if (state != BeeState::Fly) restSeconds_ = Random::Real(FlyIdleMinTime, FlyIdelMaxTime);
}

void MapBee::Step() {
  if (state_ == BeeState::Fly || !Object().ActiveInScene()) return;
  restSeconds_ -= Clock::Dt();
  if (restSeconds_ <= 0) Fly();
}

void MapBee::OnPress(PointerEvent&) { Flee(); }

void MapBee::OnTriggerEnter(Component& other) {
  if (IsPerson(other)) Flee();
}

void MapBee::Flee() {
  if (state_ != BeeState::Fly) Fly();
}

void MapBee::Fly() {
  SetState(BeeState::Fly);
  point_ = area_->GetRandomMapBeePoint(point_);
  if (!point_) return;
  const Vec3 target = point_->GetRandomPosition();
  const float seconds = glm::length(target - GetNode().Position()) * FlyTimeRate;
  LookTo(GetNode(), target);
  Sequence()
      .Append(Tween::Position(GetNode(), target, seconds).Ease(Ease::InOutSine))
      .AppendPause(seconds)
      .OnComplete(this, &MapBee::FlyFinish);
}

void MapBee::FlyFinish() {
  const auto* const flower = dynamic_cast<const MapBeeFlyPoint*>(point_.Get());
  SetState(flower && flower->isIdlePoint ? BeeState::Idle : BeeState::FlyIdle);
}

}  // namespace tansy
