// Loads the areas of the town, then its characters.

#include "game/map/scene/MapManager.h"

#include <algorithm>
#include <map>

#include "base/Log.h"
#include "base/Random.h"
#include "engine/core/SceneObject.h"
#include "engine/walk/WalkAgent.h"
#include "game/lessons/UI_TutorManager.h"
#include "game/map/animals/MapAnimalArea.h"
#include "game/map/areas/AreaConfig.h"
#include "game/map/areas/MapArea.h"
#include "game/map/areas/MapConfig.h"
#include "game/map/camera/MapCamera.h"
#include "game/map/characters/MapCharactorObject.h"
#include "game/map/objects/MapEnviromentObject.h"
#include "game/map/objects/MapIndicatorObject.h"
#include "game/map/points/MapPoint.h"
#include "game/shell/assets/AssetSystem.h"
#include "game/shell/manager/GameLoader.h"
#include "game/shell/names/Consts.h"
#include "game/shell/panels/UISystem.h"
#include "game/story/cutscenes/BuiltLooks.h"
#include "game/story/cutscenes/CutsceneManager.h"
#include "game/story/user/UserModel.h"
#include "sdk/foundation/assets/SystemHostEvent.h"
#include "sdk/foundation/core/SaveUtils.h"

namespace tansy {

using Osprey::Common::SystemHostEvent;
using Osprey::SaveData::SaveUtils;

namespace {

/// Id of the main character. The opening cut scene begins when she has been loaded.
const std::string Heroine = "C1";
/// Where the camera stands when the game starts. The new player sees the garden and the star of the first
/// task.
constexpr Vec3 FirstView(-12, 2, 11.5f);
constexpr const char* HasEntered = Consts::SaveKey_Tutorial_FirstEnterScene;

/// Whether a node with this name contains the objects of an area. If so, the name contains
/// "MapArea<number>Objects".
bool HoldsObjects(std::string_view name) {
  constexpr std::string_view begin = "MapArea", end = "Objects";
  const size_t digits = name.find(begin);
  if (digits == std::string_view::npos) return false;
  const size_t rest = name.find_first_not_of("0123456789", digits + begin.size());
  return rest != std::string_view::npos && rest > digits + begin.size() && name.substr(rest).starts_with(end);
}

/// Whether the player still has to be shown the way to the board. They don't if they have found it
/// themselves, or if their town was restored from the cloud meanwhile.
bool NeedsWelcome() {
  return !SaveUtils::GetBool(HasEntered) && !UI_TutorManager::HasHad("FirstEnterMergePage");
}

/// Starts the first tutorial. If the player has skipped the opening cut scene, waits until they have read the
/// rest of its dialogue. Also waits for panels, such as the question whether to restore the town from the
/// cloud.
Routine WelcomePlayer() {
  while (NeedsWelcome() &&
         (MapManager::IsBlocked() || UISystem::Instance().HasUI() || *UI_TutorManager::isTutorClose))
    co_await NextFrame();
  if (NeedsWelcome()) UI_TutorManager::RunTutorWithName("FirstEnterScene");
  SaveUtils::SetBool(HasEntered, true);
}

}  // namespace

void MapManager::LoadResouce() {
  charactors_ = Scene::Create("Charactors", GetNode());
  const std::string map = EnumText(User()->CurrentMap());
  const auto& areas = AreaConfig::Current().items;
  for (size_t i = 0; i < areas.size(); ++i) {
    if (areas[i]->MapType == map) {
      const Ref<MapArea> area = Object().Add<MapArea>();
      area->Init(areas[i], this);
      area->LoadData();
      mapArea.Set(areas[i]->id, area);
    }
    GameLoader::SetLoadingProgress(0.5f + 0.1f * static_cast<float>(i + 1) / static_cast<float>(areas.size()),
                                   0);
  }
  if (const Ref<Node> area0 = GetNode().FindChild("Map_Area0Prefab")) area0_ = area0->Object();
}

Ref<MapAnimalArea> MapManager::bonusLevelMapAnimalArea() {
  const std::string* const name =
      MapConfig::Current().BonusLevelMapAnimalArea.Find(EnumText(User()->CurrentMap()));
  const Ref<Node> area = name ? GetNode().FindChild(*name) : Ref<Node>();
  return area ? area->Get<MapAnimalArea>() : Ref<MapAnimalArea>();
}

void MapManager::LoadDataOfSceneObject(Ref<SceneObject> object, bool loadsCharacters) {
  const Node& root = object->GetNode();
  const auto warn = [&root](const std::string& missing) {
    Log::Warning("[Map] " + root.Name() + " has no \"" + missing + "\"; the town is without what lies there");
  };
  const std::vector<Ref<Node>> children = root.Children();
  if (std::ranges::none_of(children, [](const Ref<Node>& child) { return HoldsObjects(child->Name()); }))
    warn("MapArea...Objects");
  for (const char* const name : {"Indicators", "Points"})
    if (!root.FindChild(name)) warn(name);
  for (const Ref<Node>& child : children)
    if (HoldsObjects(child->Name())) LoadDataForMapObject(child, false);
  if (const Ref<Node> indicators = root.FindChild("Indicators"))
    for (const Ref<MapIndicatorObject>& indicator : indicators->Object().AllInChildren<MapIndicatorObject>())
      if (!Indicators.Has(indicator->id)) Indicators.Add(indicator->id, indicator);
  if (const Ref<Node> points = root.FindChild("Points"))
    for (const Ref<MapPoint>& point : points->Object().AllInChildren<MapPoint>()) {
      if (!point->MapPointItem())
        Log::Warning(point->Object().Path() + ": MapPointConfig has no row \"" + point->id + "\"");
      if (!point->MapPointItem() || MapPoints.Has(point->id)) continue;
      MapPoints.Add(point->id, point);
      point->Reset();
      point->AddIdelPoints(*this);
      if (point->charactorIds.size() > 1 && point->MapPointItem()->HasInactive())
        Log::Warning(
            "[Map] " + point->id +
            " is for several people, so it can't have an inactive variant: that is ready at any time, "
            "and takes them away from whatever they do.");
    }
  if (loadsCharacters) LoadUnlockCharactors();
}

void MapManager::LoadDataForMapObject(Ref<Node> branch, bool selfOnly) {
  const SceneObject& root = branch->Object();
  // Include inactive objects: some are hidden until a task is finished.
  for (const Ref<MapObject>& object :
       selfOnly ? root.GetAll<MapObject>() : root.AllInChildren<MapObject>(Search::All)) {
    const std::string id = object->ID();
    if (MapObjects.Has(id) || !object->IsActive()) continue;
    MapObjects.Add(id, object);
    if (auto* const character = dynamic_cast<MapCharactorObject*>(object.Get()))
      Charactors.Add(id, character);
    if (auto* const thing = dynamic_cast<MapEnviromentObject*>(object.Get())) Environments.Add(id, thing);
  }
}

Routine MapManager::Init() {
  if (isInit_) co_return;
  BuiltLooks::Recover();
  constexpr size_t objectsInAFrame = 30;
  const size_t total = MapObjects.Count();
  for (size_t i = 0; i < MapObjects.Count(); ++i) {
    if (const Ref<MapObject> object = MapObjects.EntryAt(i).second) object->RecoverSkin();
    if ((i + 1) % objectsInAFrame != 0) continue;
    GameLoader::SetLoadingProgress(
        0.6f + 0.35f * std::min(static_cast<float>(i + 1) / static_cast<float>(total), 1.0f), 0);
    co_await EndOfFrame();
  }
  RefreshMapWishingTree();
  if (mapCamera_) mapCamera_->ViewPosition(FirstView, -1);
  MapSceneLoadInSceneEvent.Add(this, [this] { SystemHostEvent::Instance()->Start(LoadCharactorsInScene()); });
}

// --- Characters -------------------------------------------------------------------------

std::vector<std::string> MapManager::CharactorsNeedLoad() {
  std::vector<std::string> needed;
  if (!User()->IsCurrUser()) return needed;
  for (const auto& [id, point] : MapPoints) {
    if (!point || !point->IsUnlock()) continue;
    for (const std::string& character : point->charactorIds)
      if (!IsLoaded(character) && std::ranges::find(needed, character) == needed.end())
        needed.push_back(character);
  }
  return needed;
}

void MapManager::LoadUnlockCharactors() {
  // Don't load characters while the town is hidden: objects below an inactive parent aren't initialised, so a
  // cut scene couldn't move the characters.
  if (!Object().ActiveInScene()) return;
  for (const std::string& character : CharactorsNeedLoad()) LoadCharactorModel(character);
}

void MapManager::LoadUnlockCharactorsAsync(const OrderedMap<std::string, Finish>& finishes) {
  for (const std::string& character : CharactorsNeedLoad()) {
    const Finish* const finish = finishes.Find(character);
    LoadCharactorModelAsync(character, finish ? *finish : nullptr);
  }
}

Ref<SceneObject> MapManager::LoadCharactorModel(const std::string& characterId) {
  if (!CharactorConfig::Current().ContainsId(characterId) || IsLoaded(characterId)) return {};
  const Ref<SceneObject> object = AssetSystem::Instance().Instantiate(characterId, charactors_->GetNode());
  if (object) CharactorLoaded(object);
  return object;
}

void MapManager::LoadCharactorModelAsync(const std::string& characterId, Finish finish) {
  if (!CharactorConfig::Current().ContainsId(characterId) || IsLoaded(characterId) ||
      !comingCharacters_.insert(characterId).second)
    return;
  AssetSystem::Instance().InstantiateAsync(
      characterId, charactors_->GetNode(),
      [self = Ref<MapManager>(this), characterId, finish = std::move(finish)](Ref<SceneObject> object) {
        if (!self || !object) return;
        self->comingCharacters_.erase(characterId);
        // The character may have been loaded by another call in the meantime.
        if (self->IsLoaded(characterId))
          object->Destroy();
        else
          self->CharactorLoaded(object);
        if (finish) finish();
      });
}

void MapManager::CharactorLoaded(Ref<SceneObject> object) {
  object->GetNode().SetLocalPosition(Vec3(0));
  if (const Ref<WalkAgent> agent = object->Get<WalkAgent>()) agent->SetEnabled(false);
  LoadDataForMapObject(object->GetNode(), true);
}

void MapManager::InitCharactorPositions() {
  std::vector<Ref<MapCharactorObject>> waiting;
  for (const auto& [id, character] : Charactors)
    if (character) waiting.push_back(character);
  if (waiting.empty()) return;
  std::map<int32_t, std::vector<Ref<MapPoint>>, std::greater<>> points;
  for (const auto& [id, point] : MapPoints)
    if (point && point->IsActive()) points[point->MapPointItem()->order].push_back(point);
  for (auto& [order, group] : points) {
    std::ranges::rotate(group, group.begin() + Random::Index(group.size()));
    for (const Ref<MapPoint>& point : group) {
      const auto taken =
          std::ranges::find_if(waiting, [&point](const auto& one) { return point->InitCharactors(*one); });
      if (taken != waiting.end()) waiting.erase(taken);
    }
  }
}

// --- The opening ------------------------------------------------------------------------

Routine MapManager::LoadCharactorsInScene() {
  co_await Seconds(0.35f);
  // If the player finished a task while this routine was waiting, the main character is already loaded.
  // `LoadUnlockCharactorsAsync` then doesn't call the callback for her, so call `PlayOpening` directly.
  const bool isHere = IsLoaded(Heroine);
  OrderedMap<std::string, Finish> finishes;
  finishes.Add(Heroine, [self = Ref<MapManager>(this)] {
    if (self) self->PlayOpening();
  });
  LoadUnlockCharactorsAsync(finishes);
  if (isHere) PlayOpening();
}

void MapManager::PlayOpening() {
  if (const Ref<MapCharactorObject> heroine = GetMapCharactorObject(Heroine)) {
    heroine->GetNode().SetLocalPosition({-12, 0, 11.5f});
    heroine->GetNode().SetRotation(glm::normalize(Quaternion(-0.4f, 0, 0.9f, 0)));
  }
  UISystem::Instance().SetInitSuccess();
  const bool isFirst = !SaveUtils::GetBool(HasEntered);
  const Ref<SceneObject> mask = UISystem::Instance().cutsceneMask;
  if (isFirst && mask) mask->SetActive(true);
  const Ref<CutsceneManager> scenes = CutsceneManager::Current();
  const Ref<Cutscene> opening = !scenes   ? Ref<Cutscene>()
                                : isFirst ? scenes->Play("FirstScene", CutsceneStartType::Task, true)
                                          : scenes->Play("InSceneAct", CutsceneStartType::Point, false);
  const auto begin = [this, isFirst, mask] {
    isInit_ = true;
    if (!isFirst) return;
    // The player may go to the board meanwhile. That deactivates this object, which would end the routine.
    SystemHostEvent::Instance()->Start(WelcomePlayer());
    if (mask) mask->SetActive(false);
  };
  // Call `begin` when the opening cut scene ends, or now if the cut scene is missing.
  if (!opening) return begin();
  opening->CutsceneFinished.Add(this, [begin](Cutscene&) { begin(); });
}

}  // namespace tansy
