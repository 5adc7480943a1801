/*
 * Runs one shared action for a group of characters. `TriggerAction` sends them off,
 * `OnCharactorMoveFinish` collects the arrivals, and `CheckMoveNextAction` waits for the last one
 * before it starts a cut scene or animations. After that, `Step` drives the animations through
 * `DoMAction`, while a cut scene ends the action through its finish event. `_isAction` is true
 * from the start of the walk until `StopAction` or `Reset`.
 */
#include "game/map/points/MapPoint.h"

#include <algorithm>
#include <ranges>
#include <utility>

#include "base/Format.h"
#include "base/Log.h"
#include "base/Random.h"
#include "engine/core/SceneObject.h"
#include "game/map/areas/MapArea.h"
#include "game/map/characters/MapCharactorObject.h"
#include "game/map/scene/MapManager.h"
#include "game/story/cutscenes/CutsceneManager.h"
#include "game/story/user/UserModel.h"

namespace tansy {

COMPONENT(MapPoint)
MEMBERS_OF(MapPoint, id, charactorIds, charactorPositions, charactorRotations)

namespace {

const Quaternion LooksRight = glm::angleAxis(glm::half_pi<float>(), Vec3(0, 1, 0));

/// Returns a lazy view of the point's characters: each one is looked up only when the caller's loop reaches
/// it. This avoids creating a list for every point in every frame.
auto CharactorsOf(const MapPoint& point) {
  // The view refers to `charactorIds` instead of copying them, so the point must outlive it. Each
  // pass repeats the lookups and needs a current map.
  return std::views::transform(point.charactorIds, [](const std::string& id) {
    return MapManager::Current()->GetMapCharactorObject(id);
  });
}

}  // namespace

void MapPoint::OnCreate() {
  if (charactorIds.size() == 1 && charactorPositions.empty() && charactorRotations.empty()) {
    charactorPositions = {GetNode().Position()};
    charactorRotations = {LooksRight};
  }
  const size_t people = charactorIds.size(), places = charactorPositions.size(),
               looks = charactorRotations.size();
  if (people != places || people != looks)
    Log::Warning(
        Format("{0} has {1} charactorIds, {2} charactorPositions and {3} charactorRotations; "
               "everybody needs one of each",
               Object().Path(), people, places, looks));
}

bool MapPoint::IsUnlock() const {
  return MapPointConfig::Current().ItemIsActive(id, *MapManager::Current()->User());
}

bool MapPoint::IsValid() const {
  // Check for the map first, because `CharactorsOf` uses it without a test. A point without
  // characters passes.
  return _enable && MapManager::Current() &&
         std::ranges::all_of(CharactorsOf(*this), [](const auto& character) { return character.Exists(); });
}

bool MapPoint::CanAction(bool checkMapPoint) const {
  const auto item = MapPointItem();
  const Ref<MapArea>* const area = item ? MapManager::Current()->mapArea.Find(item->areaId) : nullptr;
  // An unknown point id leaves `area` null too, so `item` can be used below without a check.
  if (!area || !(*area)->IsActive()) return false;
  if (!IsActive()) return IsValid() && item->HasInactive();
  // `IsActive` includes `IsValid`, so the characters are known to exist here.
  return std::ranges::all_of(CharactorsOf(*this), [checkMapPoint](const auto& character) {
    return character->IsFreeStatus(checkMapPoint, true);
  });
}

// --- Actions ----------------------------------------------------------------------------

void MapPoint::TriggerAction(bool manual) {
  if (std::exchange(_isAction, true)) return;
  // `_isAction` is tested in each round, because an interrupted walk can stop the action while the
  // loop still runs.
  for (size_t i = 0; i < charactorIds.size() && _isAction; ++i) {
    const Ref<MapCharactorObject> character = MapManager::Current()->GetMapCharactorObject(charactorIds[i]);
    if (!character) continue;
    const bool wasHere = character->LastMapPoint() == this;
    character->SetCurrMapPoint(this, false);
    if (!manual && wasHere) {
      _finishMovingCharactor.push_back(character);
    } else if (i < charactorPositions.size() && i < charactorRotations.size()) {
      character->MoveTo(charactorPositions[i], charactorRotations[i],
                        [self = Ref<MapPoint>(this)](MapCharactorObject& walker, bool interrupted) {
                          if (self) self->OnCharactorMoveFinish(walker, interrupted);
                        });
    }
  }
  // Characters who stayed here trigger no callback, so check once more in case nobody has to walk.
  CheckMoveNextAction();
}

void MapPoint::OnCharactorMoveFinish(MapCharactorObject& character, bool interrupted) {
  if (!_isAction) return;
  // Count an interrupted character as well: `StopAction` then doesn't send it another `MoveTo`.
  _finishMovingCharactor.push_back(&character);
  if (interrupted)
    StopAction();
  else
    CheckMoveNextAction();
}

void MapPoint::CheckMoveNextAction() {
  if (!_isAction || _finishMovingCharactor.size() < charactorIds.size()) return;
  const auto item = MapPointItem();
  const bool isOpen = IsUnlock();
  if (const std::string scene = item->GetRandomCutsceneId(isOpen); !scene.empty()) {
    const Ref<CutsceneManager> scenes = CutsceneManager::Current();
    _cutscene = scenes ? scenes->Play(scene, CutsceneStartType::Point, false) : Ref<Cutscene>();
    // If the cut scene is missing, end the characters' action now. Otherwise, end it together with the cut
    // scene.
    if (!_cutscene) return StopAction();
    _cutscene->CutsceneFinished.Add(this, [this](Cutscene&) { StopAction(); });
    // `_leftMActionCount` is still 0 here, so `Step` stays idle during the cut scene.
    return;
  }
  // `DoMAction` subtracts 1 before it compares with the maximum. With a maximum of 3, an unlocked
  // point starts at 3 and plays at most 2 animations, each by a coin toss. A locked one starts at
  // 4, plays the first without a toss and up to 2 more by chance.
  _leftMActionCount = isOpen ? item->mMaxCount_Active : item->mMaxCount_Inactive + 1;
  const std::string first = item->GetRandomSAction(isOpen);
  if (first.empty())
    DoMAction();
  else
    PlayAll(first);
}

void MapPoint::PlayAll(const std::string& animation) const {
  for (const Ref<MapCharactorObject>& character : CharactorsOf(*this))
    if (character) character->PlayAnim(animation, /*loop=*/false, /*startTime=*/0);
}

void MapPoint::Step() {
  if (_leftMActionCount <= 0) return;
  // Everybody waits for the slowest: one paused, busy or missing character holds back the next
  // animation.
  const bool areDone = std::ranges::all_of(CharactorsOf(*this), [](const Ref<MapCharactorObject>& character) {
    return character && !character->IsPuase() && character->IsFreeAnim(false);
  });
  if (areDone) DoMAction();
}

void MapPoint::DoMAction() {
  --_leftMActionCount;
  const auto item = MapPointItem();
  const bool isOpen = IsUnlock();
  const int32_t most = isOpen ? item->mMaxCount_Active : item->mMaxCount_Inactive;
  const bool goesOn = _leftMActionCount >= 1 && (_leftMActionCount == most ||
                                                 (_leftMActionCount < most && Random::Int(0, 999) % 2 == 0));
  if (goesOn) _anim = item->GetRandomMAction(isOpen);
  if (!goesOn || _anim.empty()) return StopAction();
  PlayAll(_anim);
}

void MapPoint::StopAction() {
  // Clearing the flag first keeps this from running twice: a `MoveTo` below may report an
  // interrupted walk, and `Skip` may raise the finish event, which calls this method again.
  if (!std::exchange(_isAction, false)) return;
  _leftMActionCount = 0;
  const std::vector<Ref<MapCharactorObject>> arrived = std::exchange(_finishMovingCharactor, {});
  for (const Ref<MapCharactorObject>& character : CharactorsOf(*this)) {
    if (!character) continue;
    if (std::ranges::find(arrived, character) == arrived.end()) character->MoveTo(nullptr, nullptr);
    character->SetCurrMapPoint(nullptr, true);
  }
  _anim.clear();
  if (const Ref<Cutscene> scene = std::exchange(_cutscene, nullptr)) scene->Skip();
}

void MapPoint::Reset() {
  // Only forgets the state. Unlike `StopAction`, this neither frees the characters nor skips the
  // cut scene.
  _isAction = false;
  _finishMovingCharactor.clear();
  _cutscene = nullptr;
  _anim.clear();
  _leftMActionCount = 0;
}

void MapPoint::AddIdelPoints(MapManager& manager) {
  for (const std::string& character : charactorIds) manager.GetIdelPoints(character).Add(this);
}

bool MapPoint::InitCharactors(MapCharactorObject& character) const {
  const auto place = std::ranges::find(charactorIds, character.ID());
  // For a character not listed here, the index equals `charactorIds.size()`, which is out of range
  // when the three lists are equally long.
  const auto index = static_cast<size_t>(place - charactorIds.begin());
  if (index >= charactorPositions.size() || index >= charactorRotations.size()) return false;
  character.GetNode().SetPosition(charactorPositions[index]);
  character.GetNode().SetRotation(charactorRotations[index]);
  return true;
}

}  // namespace tansy
