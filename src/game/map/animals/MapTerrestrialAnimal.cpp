/*
 * Moves an animal in a cycle of hiding, walking out along a path, returning and hiding again at
 * stop 0. `Step` counts down the hiding time and calls `OutAction`; after that, each `MoveAction`
 * runs one stretch and ends in `MoveActionFinish`, which hides the animal, lets it rest or starts
 * the next stretch. `target_` and `isGoingOut_` carry the place and the direction between these
 * calls.
 */
#include "game/map/animals/MapTerrestrialAnimal.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "base/Random.h"
#include "engine/core/Clock.h"
#include "engine/core/SceneObject.h"
#include "game/map/scene/MapManager.h"
#include "game/shell/manager/GameManager.h"
#include "toolkit/actions/CompositeActions.h"
#include "toolkit/actions/CustomActionExtension.h"
#include "toolkit/actions/InstantActions.h"
#include "toolkit/actions/IntervalActions.h"

namespace tansy {

using namespace Tamsinkit::Actions;

COMPONENT(MapTerrestrialAnimal)
MEMBERS_OF(MapTerrestrialAnimal, pathes, moveSpeed, idelAnims, upMoveAnim, downMoveAnin)

void MapTerrestrialAnimal::HideAction() {
  if (!figure_) figure_ = Object().GetInChildren<SkeletalAnim>(Search::All);
  isHidden_ = true;
  hiddenTime_ = static_cast<float>(Random::Int(1, 2));
  Object().SetActive(false);
}

void MapTerrestrialAnimal::Step() {
  if (!isHidden_) return;
  hiddenTime_ -= Clock::Dt();
  // Without a map, a camera or a usable path, `OutAction` leaves `isHidden_` set, so the next
  // `Step` tries again.
  if (hiddenTime_ <= 0) OutAction();
}

void MapTerrestrialAnimal::OutAction() {
  const Ref<MapManager> map = MapManager::Current();
  if (!map || !map->mapCamera()) return;
  const Vec2 camera(map->mapCamera()->GetCamera()->GetNode().LocalPosition());
  // Choose the path nearest to the camera. Skip paths with fewer than two stops: the animal needs its hiding
  // place and somewhere to go.
  path_ = nullptr;
  for (const MapTerrestrialPath& path : pathes)
    if (path.points.size() >= 2 && (!path_ || glm::distance(Vec2(path.cameraPos), camera) <
                                                  glm::distance(Vec2(path_->cameraPos), camera)))
      path_ = &path;
  if (!path_) return;
  isHidden_ = false;
  isGoingOut_ = true;
  isHurrying_ = false;
  target_ = 0;
  // Set before the object becomes active, so that the animal doesn't appear where it last hid.
  GetNode().SetLocalPosition(path_->points.front().pos);
  Object().SetActive(true);
  MoveAction();
}

void MapTerrestrialAnimal::SetFacingRight(bool right) {
  const Vec3 scale = GetNode().LocalScale();
  // `abs` drops the current sign, so asking twice for the same side doesn't flip the animal back.
  GetNode().SetLocalScale({(right ? -1.0f : 1.0f) * std::abs(scale.x), scale.y, scale.z});
}

// With two stops, the animal goes from 0 to 1, turns because 1 + 1 reaches the size, and returns
// to 0. Callers never start the way back from stop 0, where the decrement would wrap around. At a
// `moveSpeed` of 1, a distance of 2 takes 4 seconds, 4 takes 16.
void MapTerrestrialAnimal::MoveAction() {
  if (!path_) return;
  if (target_ + 1 >= path_->points.size()) isGoingOut_ = false;
  target_ += isGoingOut_ ? 1 : static_cast<size_t>(-1);
  const Vec3 here = GetNode().LocalPosition(), there = path_->points[target_].pos;
  const float way = glm::length(there - here);
  // The duration grows with the square of the distance, so the animal is slower on long stretches.
  const float seconds = way * way / std::max(moveSpeed, 0.01f);
  SetFacingRight(there.x > here.x);
  if (figure_) {
    figure_->SetTimeScale(isHurrying_ ? 2 : 1);
    figure_->Play(0, there.y > here.y ? upMoveAnim : downMoveAnin, true);
  }
  const auto move = Make<PymSequence>({Make<PymMoveTo>(seconds, there, false),
                                       Make<TamsinCallFunc>(this, &MapTerrestrialAnimal::MoveActionFinish)});
  move_ = std::dynamic_pointer_cast<PymSpeedState>(CustomActionExtension::RunAction(
      Object(), std::make_shared<PymSpeed>(move, isHurrying_ ? 2.0f : 1.0f)));
}

void MapTerrestrialAnimal::MoveActionFinish() {
  move_ = nullptr;
  if (!GameManager::Instance()->IsActiveMapScene()) return;
  if (target_ == 0) return HideAction();
  if (!isHurrying_ && path_->points[target_].canIdel)
    PointRandomAction();
  else
    MoveAction();
}

void MapTerrestrialAnimal::PointRandomAction() {
  if (Random::Int(0, 99) >= idleRate || idelAnims.empty()) return MoveAction();
  SetFacingRight(Random::Int(0, 99) < 50);
  if (figure_) figure_->Play(0, idelAnims[static_cast<size_t>(Random::Index(idelAnims.size()))], true);
}

void MapTerrestrialAnimal::OnPress(PointerEvent&) {
  if (isHidden_ || !path_) return;
  // A stretch under way isn't cut short: an animal heading for stop 2 still gets there, at double
  // speed, and only then turns back to 1.
  isGoingOut_ = false;
  const bool wasHurrying = std::exchange(isHurrying_, true);
  if (!move_) {
    // The animal stands still at the stop `target_` of its path. Stop 0 is its hiding place.
    if (target_ > 0)
      MoveAction();
    else
      HideAction();
  } else if (!wasHurrying) {
    move_->Speed = 2;
    if (figure_) figure_->SetTimeScale(2);
  }
}

// The running sequence calls back into this component, so it must not outlive it.
void MapTerrestrialAnimal::OnDispose() { CustomActionExtension::StopAllActions(Object()); }

// A hidden animal stays inactive on resume; only `OutAction` may bring it out.
void MapTerrestrialAnimal::PauseOrResume(bool pause) { Object().SetActive(!pause && !isHidden_); }

}  // namespace tansy
