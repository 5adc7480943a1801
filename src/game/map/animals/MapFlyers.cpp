/*
 * Moves the birds, butterflies and bees of a `MapAnimalArea`. Each `Init` places its animal at a
 * random point of the area; birds then stay there. A butterfly rests until a person touches it,
 * then follows a curved path to another point and lands. A bee switches between flying and
 * resting: `Step` counts the rest down, `Fly` picks the next point, and `FlyFinish` starts the
 * next rest.
 */
#include "game/map/animals/MapFlyers.h"

#include <cmath>
#include <utility>

#include "base/Random.h"
#include "engine/core/Clock.h"
#include "engine/tween/Sequence.h"
#include "engine/ui/Renderer.h"
#include "game/map/animals/MapAnimalPoints.h"
#include "game/shell/assets/AssetUtility.h"
#include "game/widgets/effects/CurveTemplate.h"

namespace tansy {

COMPONENT(MapBird)
COMPONENT(MapButterfly)
COMPONENT(MapBee)

namespace {

bool IsPerson(const Component& other) { return other.Object().Tag() == "Player"; }

/// Drawing order during a flight: above everything on the map.
constexpr int FlightOrder = 10000;

}  // namespace

void MapBird::Init(Ref<MapAnimalArea> area, BirdType type, MapAnimalGenerateSource source) {
  source_ = source;
  Object().SetName(EnumText(type));
  // Without a point, the bird stays where its template was placed.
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
  // In the air, further touches are ignored, so a second path can't pull at the same butterfly.
  if (isInAir_ || !area_) return;
  point_ = area_->GetRandomMapButterflyPoint(point_);
  if (!point_) return;
  isInAir_ = true;
  order_->SetSortingOrder(FlightOrder);
  const Vec3 start = GetNode().Position(), end = point_->GetRandomPosition();
  const float way = glm::length(end - start);
  // The time grows with the distance. The two random parts add 0.4 to 1 second together, mostly
  // values near the middle, so even a very short flight takes a moment.
  const float seconds = way * FlyTimeRate + Random::Real(0.2f, 0.5f) + Random::Real(0.2f, 0.5f);
  // `OnLateFrame` measures movement from `place_`. Without this line, the first frame would
  // compare with a place from before this flight.
  place_ = start;
  const Ref<CurveTemplate> path = AssetUtility::CreateCurveTemplate(FlyPath);
  // `Land` resets `isInAir_` and the drawing order. Otherwise, the butterfly could never take off
  // again.
  if (!path) return Land();
  path->Object().SetParent(Object(), Keep::Local);
  path->target = GetNode();
  path->info.path = 0;
  // The path bends to the left or right at random.
  path->info.pathRate = Random::Real(0.3f, 1.2f) * (Random::Int(0, 99) % 2 == 0 ? -1.0f : 1.0f);
  path->info.duration = seconds;
  // The path moves the butterfly within its parent, which may be scaled.
  const Vec3 distance = GetNode().Parent()->ToLocal(end) - GetNode().LocalPosition();
  path->info.distanceX = distance.x;
  path->info.distanceY = distance.y;
  path->info.distanceZ = distance.z;
  path->endCallBack = {this, &MapButterfly::Land};
  path->SetIsExecute(true);
}

void MapButterfly::OnLateFrame() {
  if (!isInAir_) return;
  // `way` is the movement since the last frame. For (1, 0) the angle below is -90 degrees, so the
  // head points right; for (0, 1) it is 0, so it points up. Without movement there is no
  // direction, and the old rotation stays.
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
  // Tilt and mirroring change together: side 1 gives +`Tilt` and x scale -1, side -1 gives -`Tilt`
  // and x scale 1.
  const float side = Random::Int(0, 1) == 1 ? 1.0f : -1.0f;
  GetNode().SetLocalRotation(Node::FromEuler({0, 0, side * Tilt}));
  GetNode().SetLocalScale({-side, 1, 1});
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
  // Hovering and flying share `FlyAnim`; only a bee that has landed plays the other animation.
  if (figure_) figure_->Play(0, state == BeeState::Idle ? IdelAnim : FlyAnim, true);
  // A flight has no rest time, because `FlyFinish` ends it and not the countdown in `Step`.
  if (state != BeeState::Fly) restSeconds_ = Random::Real(FlyIdleMinTime, FlyIdelMaxTime);
}

void MapBee::Step() {
  // A hidden bee keeps its remaining rest time.
  if (state_ == BeeState::Fly || !Object().ActiveInScene()) return;
  restSeconds_ -= Clock::Dt();
  if (restSeconds_ <= 0) Fly();
}

void MapBee::OnPress(PointerEvent&) { Flee(); }

void MapBee::OnTriggerEnter(Component& other) {
  if (IsPerson(other)) Flee();
}

void MapBee::Flee() {
  // Calling `Fly` during a flight would start a second sequence that moves the same node.
  if (state_ != BeeState::Fly) Fly();
}

void MapBee::Fly() {
  SetState(BeeState::Fly);
  point_ = area_->GetRandomMapBeePoint(point_);
  if (!point_) return;
  const Vec3 target = point_->GetRandomPosition();
  // A target twice as far away takes twice as long, so the average speed is the same on each
  // flight.
  const float seconds = glm::length(target - GetNode().Position()) * FlyTimeRate;
  // `FlyFinish` runs after the movement and an equally long pause: with a movement of 2 seconds,
  // the state stays `Fly` for 4.
  Sequence()
      .Append(Tween::Position(GetNode(), target, seconds).Ease(Ease::InOutSine))
      .AppendPause(seconds)
      .OnComplete(this, &MapBee::FlyFinish);
}

void MapBee::FlyFinish() {
  // `point_` is still the target that `Fly` chose. It is held as a `MapAnimalPoint`, so the cast
  // is needed to read `isIdlePoint`.
  const auto* const flower = dynamic_cast<const MapBeeFlyPoint*>(point_.Get());
  SetState(flower && flower->isIdlePoint ? BeeState::Idle : BeeState::FlyIdle);
}

}  // namespace tansy
