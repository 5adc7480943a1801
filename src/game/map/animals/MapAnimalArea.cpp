/*
 * Fills a part of the map with small animals and keeps them in step with story progress and
 * pauses. `OnCreate` gathers the points below the holders, and `OnBegin` then creates the animals,
 * which needs those lists. The animals come back to the area for their next point through the
 * `GetRandom...` methods. `OnLateFrame` drives the bees and ground animals, while `_pause` decides
 * whether animals are shown, including those created during a pause.
 */
#include "game/map/animals/MapAnimalArea.h"

#include <algorithm>
#include <array>

#include "base/Random.h"
#include "game/map/animals/MapAnimalPoints.h"
#include "game/map/animals/MapFlyers.h"
#include "game/map/animals/MapTerrestrialAnimal.h"
#include "game/map/scene/MapManager.h"
#include "game/shell/assets/AssetSystem.h"
#include "game/shell/manager/GameManager.h"
#include "game/story/user/UserModel.h"

namespace tansy {

COMPONENT(MapAnimalArea)
MEMBERS_OF(MapAnimalArea, TaskId, southPoint, birdsHolder, butterflysHolder, beeHolder,
           terrestrialAnimalsHolder, birdCount, butterflyCount, beeCount)

namespace {

constexpr std::array defaultBirdTypes = {BirdType::GraySparrow, BirdType::BlueSparrow,
                                         BirdType::YellowSparrow};

/// Returns a random point other than `ignore` and `never`. If there is none, returns `ignore`; null if
/// `points` is empty.
template <class Point>
Ref<Point> OtherPoint(const std::vector<Ref<Point>>& points, const Ref<Point>& ignore,
                      const Ref<Point>& never = {}) {
  // An empty list has no index to draw, and the modulo below would divide by zero.
  if (points.empty()) return {};
  // Starts at a random place and takes the first allowed point from there, wrapping at the end.
  // With points A, B, C, `ignore` = C and start 2, the loop skips C and returns A.
  const auto start = static_cast<size_t>(Random::Index(points.size()));
  for (size_t i = 0; i < points.size(); ++i)
    if (const Ref<Point>& point = points[(start + i) % points.size()]; point != ignore && point != never)
      return point;
  // Reached when each point is excluded, for example when the single point is `ignore`. The result
  // is null if `ignore` is null and `southPoint` is the only point.
  return ignore;
}

template <class Point, class Found>
void Collect(const Ref<Node>& holder, std::vector<Ref<Found>>& points) {
  // Without a holder the list stays empty, and the area creates no animals of that kind.
  if (!holder) return;
  for (const Ref<Point>& point : holder->Object().AllInChildren<Point>()) points.push_back(point);
}

}  // namespace

void MapAnimalArea::OnCreate() {
  std::vector<Ref<MapBirdPoint>> birdPoints;
  Collect<MapBirdPoint>(birdsHolder, birdPoints);
  // The three sparrow types use the same points. Other types, such as `Flamingo`, get no entry
  // here, so `AddMapBird` returns null for them.
  for (const BirdType type : defaultBirdTypes) _mapBirdPoints.Set(type, birdPoints);
  Collect<MapButterflyPoint>(butterflysHolder, _mapButterflyPoints);
  Collect<MapBeeFlyPoint>(beeHolder, _mapBeeFlyPoints);
  if (terrestrialAnimalsHolder)
    _mapTerrestrialAnimals = terrestrialAnimalsHolder->AllInChildren<MapTerrestrialAnimal>();
  UpdateActive();
}

void MapAnimalArea::OnBegin() {
  // Takes the types in turn from a random start, so that they are spread evenly. With `first` = 2
  // and 4 birds: yellow, gray, blue, yellow.
  const auto first = static_cast<size_t>(Random::Index(defaultBirdTypes.size()));
  // A negative count would become a huge number in the cast, so it is raised to 0 first. The loops
  // below compare signed numbers and don't need this.
  for (size_t i = 0; i < static_cast<size_t>(std::max(0, birdCount)); ++i)
    AddMapBird(defaultBirdTypes[(first + i) % defaultBirdTypes.size()], MapAnimalGenerateSource::Default);
  for (int32_t i = 0; i < butterflyCount; ++i) AddMapButterfly();
  for (int32_t i = 0; i < beeCount; ++i) AddMapBee();
}

// --- The animals --------------------------------------------------------------------------

template <class Animal>
Ref<Animal> MapAnimalArea::Spawn(const std::string& name, const Ref<Node>& holder) const {
  const Ref<SceneObject> object =
      holder ? AssetSystem::Instance().Instantiate(name, holder) : Ref<SceneObject>();
  if (!object) return {};
  // An animal that is added during a pause starts hidden, like the others, and appears when
  // `PauseOrResume(false)` shows the whole list.
  object->SetActive(!_pause);
  return object->Get<Animal>();
}

Ref<MapBird> MapAnimalArea::AddMapBird(BirdType type, MapAnimalGenerateSource source) {
  const auto* const points = _mapBirdPoints.Find(type);
  if (!points || points->empty()) return {};
  // The template's name contains the name of the enum value, such as "MapBird_GraySparrow".
  // Renaming a value therefore also changes which template is loaded.
  const Ref<MapBird> bird = Spawn<MapBird>("MapBird_" + EnumText(type), birdsHolder);
  if (!bird) return {};
  bird->Init(this, type, source);
  _mapBirds.push_back(bird);
  return bird;
}

void MapAnimalArea::AddMapButterfly() {
  // There are at most as many butterflies as points: with 3 points and a `butterflyCount` of 5,
  // the last 2 calls do nothing.
  if (_mapButterflys.size() >= _mapButterflyPoints.size()) return;
  const Ref<MapButterfly> butterfly = Spawn<MapButterfly>("MapButterfly", butterflysHolder);
  if (!butterfly) return;
  butterfly->Init(this);
  _mapButterflys.push_back(butterfly);
}

void MapAnimalArea::AddMapBee() {
  if (_mapBees.size() >= _mapBeeFlyPoints.size()) return;
  const Ref<MapBee> bee = Spawn<MapBee>("MapBee", beeHolder);
  if (!bee) return;
  bee->Init(this);
  _mapBees.push_back(bee);
}

void MapAnimalArea::RemoveMapBird(MapAnimalGenerateSource source) {
  // Loops over a copy, because the other overload erases from `_mapBirds`. References to birds
  // that no longer exist are dropped too.
  for (const Ref<MapBird>& bird : std::vector(_mapBirds))
    if (!bird || bird->Source() == source) RemoveMapBird(bird);
}

void MapAnimalArea::RemoveMapBird(Ref<MapBird> bird) {
  // Destroys the bird only if it was in this area's list.
  if (std::erase(_mapBirds, bird) > 0 && bird) bird->Object().Destroy();
}

void MapAnimalArea::BirdsFlyToSouth(MapAnimalGenerateSource source) const {
  for (const Ref<MapBird>& bird : _mapBirds)
    if (bird && bird->Source() == source) bird->SetNextPoint(southPoint);
}

Ref<MapBirdPoint> MapAnimalArea::GetRandomMapBirdPoint(Ref<MapBirdPoint> ignore, BirdType type) const {
  const auto* const points = _mapBirdPoints.Find(type);
  return points ? OtherPoint(*points, ignore, southPoint) : Ref<MapBirdPoint>();
}
Ref<MapAnimalPoint> MapAnimalArea::GetRandomMapButterflyPoint(Ref<MapAnimalPoint> ignore) const {
  return OtherPoint(_mapButterflyPoints, ignore);
}
Ref<MapAnimalPoint> MapAnimalArea::GetRandomMapBeePoint(Ref<MapAnimalPoint> ignore) const {
  return OtherPoint(_mapBeeFlyPoints, ignore);
}

// --- Updates ------------------------------------------------------------------------------

void MapAnimalArea::UpdateActive() {
  const Ref<MapManager> map = MapManager::Current();
  // With a `TaskId` but no current map, the area is hidden. This class checks the task just once,
  // in `OnCreate`, so `UpdateActive` must be called again when the task is finished later.
  Object().SetActive(TaskId.empty() || (map && map->User()->IsFinished(TaskId)));
}

bool MapAnimalArea::PauseOrResume(bool pause) {
  // Stores the new state and compares the old one in one step, so a repeated call changes nothing.
  if (std::exchange(_pause, pause) == pause) return false;
  const auto show = [pause](const auto& animals) {
    for (const auto& animal : animals)
      if (animal) animal->Object().SetActive(!pause);
  };
  show(_mapBirds);
  show(_mapButterflys);
  show(_mapBees);
  for (const Ref<MapTerrestrialAnimal>& animal : _mapTerrestrialAnimals)
    if (animal) animal->PauseOrResume(pause);
  return true;
}

void MapAnimalArea::OnLateFrame() {
  const Ref<GameManager> game = GameManager::Instance();
  // Rest times of bees don't run down while the area is paused or another scene is active.
  if (_pause || !game || !game->IsActiveMapScene()) return;
  for (const Ref<MapBee>& bee : _mapBees)
    if (bee) bee->Step();
  for (const Ref<MapTerrestrialAnimal>& animal : _mapTerrestrialAnimals)
    if (animal) animal->Step();
}

}  // namespace tansy
