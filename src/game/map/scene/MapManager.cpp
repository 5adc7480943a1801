/*
 * Runs the town while it is on screen: steps its objects in each frame, lets characters act at
 * points, and updates looks and pauses when cut scenes, tasks, levels or the user change. Until
 * `isInit_` is set, `OnFrame` only steps the actors of a blocking cut scene. Pausing takes two
 * stages: a request stores `isPaused_` and a frame number, and a later `OnFrame` passes the state
 * to the objects. The cut scene handlers share `unpaused_` with that pass, so that the actors of a
 * blocking scene are left out.
 */
#include "game/map/scene/MapManager.h"

#include <algorithm>

#include "base/Random.h"
#include "engine/core/Clock.h"
#include "engine/core/SceneObject.h"
#include "engine/input/PointerEvents.h"
#include "game/board/player/AtNewLevel.h"
#include "game/map/animals/MapAnimalArea.h"
#include "game/map/areas/AreaConfig.h"
#include "game/map/areas/MapArea.h"
#include "game/map/characters/MapCharactorObject.h"
#include "game/map/eggs/MapEggManager.h"
#include "game/map/objects/MapEnviromentObject.h"
#include "game/map/objects/MapIndicatorObject.h"
#include "game/map/objects/TouchedPictures.h"
#include "game/map/points/MapPoint.h"
#include "game/shell/manager/GameManager.h"
#include "game/story/cutscenes/CutsceneManager.h"
#include "game/story/talk/Closeup.h"
#include "game/story/tasks/TaskConfig.h"
#include "game/story/user/UserModel.h"
#include "sdk/foundation/assets/SystemHostEvent.h"
#include "sdk/foundation/core/EventManager.h"

namespace tansy {

using Osprey::Common::SystemHostEvent;
using Osprey::EventManager::EventManager;
using osprey::game::TaskInfo;

COMPONENT(MapManager)
MEMBERS_OF(MapManager, viewSize)

namespace {

// Updates the map when the player reaches a new level, since paths and animals may appear then.
const AtNewLevel MapOfLevel({.turn = 30, .take = [](int32_t /*level*/) {
                               if (const Ref<MapManager> map = MapManager::Current()) map->UpdateViews();
                             }});

}  // namespace

void MapManager::OnCreate() {
  // A second map destroys itself before it registers anything, so the first one stays current.
  if (*_instance) return Object().Destroy();
  *_instance = this;
  PointerEvents::SetWorldHits(&TouchedPictures::HitsAt);
  EventManager::RegisterEvent(CutsceneManager::CutsceneStartEvent, this, &MapManager::OnCutsceneStart);
  EventManager::RegisterEvent(CutsceneManager::CutsceneFinishEvent, this, &MapManager::OnCutsceneFinish);
  EventManager::RegisterEvent(TaskInfo::FinishTaskEvent, this, &MapManager::OnTaskFinished);
}

void MapManager::OnActivate() {
  // `LoadUnlockCharactors` returns early while the town is hidden, so characters unlocked by a
  // task finished meanwhile are loaded here. Before `isInit_`, the opening loads them.
  if (isInit_) LoadUnlockCharactors();
}

void MapManager::OnDispose() {
  // A duplicate that `OnCreate` rejected also gets here, and must not clear the instance of the
  // real map.
  if (*_instance != this) return;
  *_instance = nullptr;
  PointerEvents::SetWorldHits(nullptr);
}

bool MapManager::IsBlocked() {
  const Ref<CutsceneManager> scenes = CutsceneManager::Current();
  const Ref<Closeup> dialogue = Closeup::Current();
  return (scenes && scenes->Has(CutsceneStartType::Block)) || (dialogue && dialogue->IsOpen());
}

// --- The user ---------------------------------------------------------------------------

Ref<UserModel> MapManager::User() {
  // Without a user from `SetUser`, the map shows a newly created one. `ownUser_` keeps that model
  // alive.
  if (!user_) {
    ownUser_ = UserModel::Create(false, {});
    user_ = ownUser_.get();
  }
  return user_;
}

void MapManager::SetUser(Ref<UserModel> user) {
  // Setting the same user again refreshes nothing; call `UpdateViews` if only their progress has
  // changed.
  if (user_ == user) return;
  user_ = user;
  UpdateViews();
  RefreshMapWishingTree();
}

bool MapManager::IsSelfMap() { return User().Get() == GameManager::Instance()->User.get(); }

void MapManager::SetMapCamera(Ref<MapCamera> camera) {
  mapCamera_ = camera;
  if (mapCamera_) mapCamera_->SetViewSize(viewSize);
}

// --- The frame --------------------------------------------------------------------------

void MapManager::OnFrame() {
  if (!isInit_) return StepActors();
  const bool isBlocked = IsBlocked();
  // Waits for a later frame than the request, so several requests in one frame lead to a single
  // pass with the last state. For example, pausing and resuming in frame 100 applies only the
  // resume, in frame 101. If a scene blocks until frame 140, the request stays pending until then.
  if (pauseFrame_ > 0 && Clock::Frame() > pauseFrame_ && !isBlocked) UpdateObjectsPauseOrResume(isPaused_);
  // Iterate by index, since `Step` may add objects to `MapObjects`.
  for (size_t i = 0; i < MapObjects.Count(); ++i)
    if (const Ref<MapObject> object = MapObjects.EntryAt(i).second;
        object && object->Object().ActiveInScene())
      object->Step();
  // Asks `IsBlocked` again, since a `Step` above may have started a cut scene or dialogue.
  // `isPaused_` counts at once here, even if the objects haven't been told yet.
  if (!isPaused_ && !IsBlocked()) TriggerMapPoints();
}

void MapManager::StepActors() {
  const Ref<CutsceneManager> scenes = CutsceneManager::Current();
  const Ref<Cutscene> opening = scenes ? scenes->Get(CutsceneStartType::Block) : Ref<Cutscene>();
  if (!opening) return;
  for (const Ref<SceneObject>& actor : opening->Actors())
    if (const Ref<MapCharactorObject> player = actor->Get<MapCharactorObject>()) player->Step();
}

void MapManager::TriggerMapPoints() {
  // The order gives precedence: first the chosen point, then the locked ones, then all others, and
  // finally new points for characters who are still free. A chosen point that can't act yet is
  // kept for the next frame.
  if (nextPoint_ && nextPoint_->CanAction(false)) {
    lockedPoints_.clear();
    nextPoint_->TriggerAction(true);
    nextPoint_ = nullptr;
  }
  Random::Shuffle(lockedPoints_);
  // Iterates over a copy, since an action may change `lockedPoints_`, as `OnCutsceneStart` does
  // when a blocking scene begins.
  for (const Ref<MapPoint>& point : std::vector(lockedPoints_))
    if (point && !point->IsAction() && point->CanAction(false)) point->TriggerAction(false);
  for (size_t i = 0; i < MapPoints.Count(); ++i)
    if (const Ref<MapPoint> point = MapPoints.EntryAt(i).second; point && point->IsValid()) point->Step();
  for (size_t i = 0; i < Charactors.Count(); ++i)
    if (const Ref<MapCharactorObject> character = Charactors.EntryAt(i).second;
        character && character->IsFreeStatus(/*checkMapPoint=*/true, /*checkWalk=*/false))
      character->ChangeMapPoint();
}

void MapManager::SetPause(bool pause) {
  isPaused_ = pause;
  pauseFrame_ = Clock::Frame();
}

void MapManager::UpdateObjectsPauseOrResume(bool pause) {
  // Returns without resetting `pauseFrame_`, so a request made during the opening is applied once
  // `isInit_` is set.
  if (!isInit_) return;
  const Ref<CutsceneManager> scenes = CutsceneManager::Current();
  // The end of a feedback scene resumes its actors, so skip it before the pass; otherwise it could
  // undo their pause later.
  if (const Ref<Cutscene> feedback = scenes ? scenes->Get(CutsceneStartType::Feedback) : Ref<Cutscene>())
    feedback->Skip();
  pauseFrame_ = -1;
  for (const auto& [id, object] : MapObjects)
    if (object && !unpaused_.contains(id)) object->PauseOrResume(pause);
}

void MapManager::LockMapPoints(const std::vector<std::string>& ids) {
  lockedPoints_.clear();
  // Unknown ids are dropped, so the list may become shorter than `ids`, or empty.
  for (const std::string& id : ids)
    if (const Ref<MapPoint> point = GetPoint(id)) lockedPoints_.push_back(point);
}

// --- Changes by the story ---------------------------------------------------------------

void MapManager::UpdateViews() {
  for (const auto& [id, object] : MapObjects)
    if (object) object->RecoverSkin();
  // Includes inactive areas, so that one which is switched off can be updated too.
  for (const Ref<MapAnimalArea>& area : Object().AllInChildren<MapAnimalArea>(Search::All))
    area->UpdateActive();
  for (const auto& [id, area] : mapArea) area->UpdateWithoutAnimation();
}

void MapManager::UpdateMapArea() {
  // The routines run on the host, because hiding the town deactivates this object and would end
  // them halfway.
  for (const auto& [id, area] : mapArea) SystemHostEvent::Instance()->Start(area->Routine_RefreshResource());
}

void MapManager::CheckMapObjectActive() {
  for (const auto& [id, object] : MapObjects)
    if (object) object->CheckSkinActive();
}

void MapManager::RefreshMapWishingTree() { EventManager::ExecuteEvent("WishingTree_ReFrush_Event"); }

void MapManager::OnTaskFinished(const std::string& /*taskId*/) {
  LoadUnlockCharactors();
  for (const Ref<MapAnimalArea>& area : Object().AllInChildren<MapAnimalArea>(Search::All))
    area->UpdateActive();
}

void MapManager::OnCutsceneStart(Ref<Cutscene> scene, CutsceneStartType type) {
  const bool isBlocking = IsWithin(type, CutsceneStartType::Block);
  if (isBlocking) {
    nextPoint_ = nullptr;
    lockedPoints_.clear();
  }
  for (const Ref<SceneObject>& actor : scene->Actors()) {
    const Ref<MapCharactorObject> character =
        actor ? actor->Get<MapCharactorObject>() : Ref<MapCharactorObject>();
    if (!character) continue;
    // Actors of a blocking scene are exempted from the pause, those of a feedback scene are paused
    // without being hidden, and in other scenes they remember the scene they belong to.
    if (isBlocking) {
      unpaused_.insert(character->ID());
      character->ResetAnim();
    } else if (type == CutsceneStartType::Feedback) {
      character->PauseOrResume(/*pause=*/true, /*changeActive=*/false);
    } else {
      if (scene->resetCharactorAnim) character->ResetAnim();
      character->SetCurrCutscene(scene);
    }
  }
  // Must follow the loop, which fills `unpaused_`. Called directly, since `OnFrame` holds requests
  // back while a scene is blocking.
  if (isBlocking) UpdateObjectsPauseOrResume(isPaused_);
}

void MapManager::OnCutsceneFinish(Ref<Cutscene> scene, CutsceneStartType type) {
  if (scene->resetMapCameraOrthographicByMoveAction && mapCamera_)
    mapCamera_->SetOrthographicSizeToDefaultByMoveToAction(-1);
  if (IsWithin(type, CutsceneStartType::Block)) {
    unpaused_.clear();
    // Requests a new pass, so that the former actors also take on the current `isPaused_`.
    pauseFrame_ = Clock::Frame();
    return;
  }
  // Reverts what `OnCutsceneStart` did to the actors. A character whom a later scene has taken
  // over keeps that scene.
  for (const Ref<SceneObject>& actor : scene->Actors()) {
    const Ref<MapCharactorObject> character =
        actor ? actor->Get<MapCharactorObject>() : Ref<MapCharactorObject>();
    if (!character) continue;
    if (type == CutsceneStartType::Feedback)
      character->PauseOrResume(/*pause=*/false, /*changeActive=*/false);
    else if (character->CurrCutscene() == scene)
      character->SetCurrCutscene(nullptr);
  }
}

Ref<Cutscene> MapManager::ReplayBuildingCutscene() {
  Ref<Cutscene> last;
  for (const std::string& id : User()->GetTasks(TaskStatus::Build)) {
    const auto task = TaskConfig::Current().GetItem(id);
    const Ref<MapArea>* const area = task ? mapArea.Find(task->areaId) : nullptr;
    // Skips tasks whose area isn't on this map or isn't open yet. The result is the last scene
    // that started, or null if none did.
    if (!area || !(*area)->UnLockView()) continue;
    const Ref<Cutscene> scene =
        CutsceneManager::Current()->Play(task->GetStartBuildCutsceneIdPath(), CutsceneStartType::Task, false);
    if (scene) last = scene;
  }
  return last;
}

bool MapManager::IsTap() {
  const Ref<MapManager> map = Current();
  // Without a map or camera nothing can have been dragged, so the touch counts as a tap.
  return !map || !map->mapCamera_ || !map->mapCamera_->WasMoved();
}

void MapManager::ShootingMap(Vec2 pixel) {
  const Ref<MapEggManager> eggs = *MapEggManager::instance;
  if (eggs && !IsBlocked()) eggs->HitEgg(pixel);
}

}  // namespace tansy
