/*
 * Starts cut scenes, tracks them with their types, and cleans up after them. `Play` makes room for
 * the new cut scene and loads it, then `Begin` registers it, prepares the town and starts it. When
 * it ends or is stopped, `CutsceneFinished` leads to `OnCutsceneFinished`, which undoes the
 * preparation, tells listeners and destroys the object. The current blocking and feedback cut
 * scenes are also held in fields of their own, which decide what a new one replaces.
 */
#include "game/story/cutscenes/CutsceneManager.h"

#include <vector>

#include "base/Random.h"
#include "base/Utf.h"
#include "engine/core/SceneObject.h"
#include "game/map/camera/MapCamera.h"
#include "game/map/scene/BraeEnvController.h"
#include "game/map/scene/MapManager.h"
#include "game/map/screen/UIPanel_LevelSelect.h"
#include "game/shell/assets/AssetUtility.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/panels/UISystem.h"
#include "game/story/cutscenes/BuiltLooks.h"
#include "game/story/screen/BlackBar.h"
#include "sdk/foundation/core/EventManager.h"
#include "toolkit/utils/SingleObject.h"

namespace tansy {

using Osprey::EventManager::EventManager;

COMPONENT(CutsceneManager)

namespace {

// Asks whether the type falls within `Block` instead of comparing for equality, so more specific
// blocking types count, too.
bool IsBlocking(CutsceneStartType type) { return IsWithin(type, CutsceneStartType::Block); }

void ResetCamera() {
  const Ref<MapManager> map = MapManager::Current();
  if (map && map->mapCamera()) map->mapCamera()->SetOrthographicSizeToDefault();
}

}  // namespace

Ref<CutsceneManager> CutsceneManager::Current() { return SingleObject::Get<CutsceneManager>(); }

Ref<Cutscene> CutsceneManager::Play(const std::string& name, CutsceneStartType startType, bool trackable) {
  if (name.empty()) return {};
  // A new blocking cut scene replaces the current one. When the current one is stopped, a listener may start
  // another blocking cut scene, which has to be stopped, too. The limit prevents an endless loop.
  for (int i = 0; i < 8 && IsBlocking(startType) && currBlockCutscene; ++i) currBlockCutscene->Stop();
  if (startType == CutsceneStartType::Feedback && currFeedbackCutscene) currFeedbackCutscene->Skip();
  const Ref<Cutscene> scene = AssetUtility::GetCutscene(name);
  if (!scene) {
    // The cut scene of a task bears the task's id. If it can't be loaded, the object is repaired
    // at once, or it would stay a ruin.
    if (startType == CutsceneStartType::Task) BuiltLooks::Show(name);
    return {};
  }
  scene->trackable = trackable;
  Begin(*scene, startType);
  return scene;
}

void CutsceneManager::Begin(Cutscene& scene, CutsceneStartType startType) {
  // Added before `Play`, so that even a cut scene that ends immediately is cleaned up.
  scene.CutsceneFinished.Add(this, &CutsceneManager::OnCutsceneFinished);
  if (IsBlocking(startType)) {
    currBlockCutscene = scene;
    if (const Ref<BraeEnvController> map = *BraeEnvController::current)
      map->SetStatus(BraeEnvStatus::Cutscene);
    ResetCamera();
    if (const Ref<UIPanel_LevelSelect> screen = GameManager::Instance()->uIPanel_LevelSelect)
      screen->TweenBtnForward();
    // Has to happen before the cut scene plays, because it rewrites the state that an event of the
    // timeline starts.
    if (startType == CutsceneStartType::Task && MapManager::Current())
      scene.ChangeTaskCompleteAnimation(Random::Int(1, 2));
  }
  if (startType == CutsceneStartType::Feedback) currFeedbackCutscene = scene;
  // Remove all entries of `cutscenes` whose cut scene was destroyed.
  OrderedMap<Ref<Cutscene>, CutsceneStartType> playing;
  for (const auto& [one, type] : cutscenes)
    if (one) playing.Add(one, type);
  playing.Set(scene, startType);
  cutscenes = std::move(playing);
  EventManager::ExecuteEvent(CutsceneStartEvent, Ref<Cutscene>(scene), startType);
  // Set before `Play`: if the cut scene ended during that call, setting it afterwards would
  // overwrite the false from `OnCutsceneFinished`.
  IsPlaying = true;
  scene.Play();
}

void CutsceneManager::OnCutsceneFinished(Cutscene& scene) {
  // The type has to be read before the entry is removed below. A cut scene without an entry is
  // treated as `None`.
  const CutsceneStartType* const known = cutscenes.Find(scene);
  const CutsceneStartType startType = known ? *known : CutsceneStartType::None;
  const Ref<MapManager> map = MapManager::Current();
  if (startType == CutsceneStartType::Task) {
    // Does nothing if the cut scene has already changed the look. If it was stopped before that
    // point, the repair is made up for here, before the game is saved.
    BuiltLooks::Show(scene.Name());
    if (map) map->CheckMapObjectActive();
    // Save the new looks that the cut scene has given to objects of the town.
    GameManager::Instance()->SaveData();
  }
  if (startType == CutsceneStartType::Feedback) currFeedbackCutscene = nullptr;
  // A blocking cut scene that is no longer the current one must not reset the camera and the
  // status while its successor is playing.
  if (IsBlocking(startType) && (!currBlockCutscene || currBlockCutscene == Ref<Cutscene>(scene)))
    EndBlockingScene();
  cutscenes.Remove(scene);
  IsPlaying = false;
  // Listeners are told before the object is destroyed, so they can still use the cut scene.
  EventManager::ExecuteEvent(CutsceneFinishEvent, Ref<Cutscene>(scene), startType);
  scene.Object().Destroy();
}

void CutsceneManager::EndBlockingScene() {
  currBlockCutscene = nullptr;
  ResetCamera();
  const Ref<BraeEnvController> scene = *BraeEnvController::current;
  // The status is restored only if it is still `Cutscene`, so a status that was set in the
  // meantime is kept. The town returns to `BeachPartyMap` if it was there before, and to `Normal`
  // from any other status.
  if (scene && scene->Status() == BraeEnvStatus::Cutscene)
    scene->SetStatus(scene->LastStatus() == BraeEnvStatus::BeachPartyMap ? BraeEnvStatus::BeachPartyMap
                                                                         : BraeEnvStatus::Normal);
  if (const Ref<BlackBar> bars = BlackBar::Current()) bars->Hide();
  // Show the buttons of the town's screen again, unless a panel is open.
  const Ref<UIPanel_LevelSelect> screen = GameManager::Instance()->uIPanel_LevelSelect;
  if (screen && !UISystem::Instance().HasUI()) screen->TweenBtnBack();
}

// `Feedback` and `Block` are answered from their own fields. Other types give the first live entry
// of `cutscenes` that falls within the type, or null.
Ref<Cutscene> CutsceneManager::Get(CutsceneStartType startType) const {
  if (startType == CutsceneStartType::Feedback) return currFeedbackCutscene;
  if (startType == CutsceneStartType::Block) return currBlockCutscene;
  for (const auto& [scene, type] : cutscenes)
    if (scene && IsWithin(type, startType)) return scene;
  return {};
}

Ref<Cutscene> CutsceneManager::Get(const std::string& name) const {
  for (const auto& [scene, type] : cutscenes)
    if (scene && EqualsIgnoringCase(scene->Name(), name)) return scene;
  return {};
}

void CutsceneManager::StopAllCutScene() {
  // Works on a copy, because `Stop` leads to `OnCutsceneFinished`, which removes the entry from
  // `cutscenes` and would disturb a loop over it. Cut scenes that listeners start meanwhile aren't
  // in the copy and keep playing.
  std::vector<Ref<Cutscene>> playing;
  for (const auto& [scene, type] : cutscenes) playing.push_back(scene);
  // Stopping one cut scene can cause another in the copy to be destroyed, so each is checked just
  // before its turn.
  for (const Ref<Cutscene>& scene : playing)
    if (scene) scene->Stop();
}

}  // namespace tansy
