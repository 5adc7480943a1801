/*
 * Sets up, controls and tears down the town scene. `LoadMap` chooses the map and creates `map_`;
 * `InitScene` relies on both, so it must run second. `SetStatus` decides which counters are shown,
 * whether the camera can be moved and whether the map is paused. Tutorials and the skin editor
 * lead to the same check in `UpdateOperable`. `UnLoadMap` destroys the map and stops its cut
 * scenes and music.
 */
#include "game/map/scene/BraeEnvController.h"

#include <memory>
#include <utility>

#include "engine/assets/Assets.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "game/map/areas/AreaConfig.h"
#include "game/map/areas/MapArea.h"
#include "game/map/camera/MapCamera.h"
#include "game/map/scene/MapManager.h"
#include "game/map/screen/UIPanel_LevelSelect.h"
#include "game/map/skins/SkinCustomizePanel.h"
#include "game/shell/manager/GameLoader.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/panels/UISystem.h"
#include "game/story/bubbles/BubbleExtension.h"
#include "game/story/characters/CharacterInfoUserModel.h"
#include "game/story/cutscenes/CutsceneManager.h"
#include "game/story/events/EventConfig.h"
#include "game/story/events/EventCutsceneTrigger.h"
#include "game/story/screen/UserInfo.h"
#include "game/story/sound/SoundManager.h"
#include "game/story/tutorials/TutorialManager.h"
#include "game/story/user/UserModel.h"
#include "sdk/foundation/core/EventManager.h"

namespace tansy {

using Osprey::EventManager::EventManager;

COMPONENT(BraeEnvController)
MEMBERS_OF(BraeEnvController, mapCamera)

namespace {

/// Returns which of the player's resources, such as coins, `UserInfo` shows while the scene has this status;
/// null if it shows none.
UserInfo::Params CountersFor(BraeEnvStatus status) {
  if (status == BraeEnvStatus::Cutscene || status == BraeEnvStatus::Visit) return nullptr;
  UserInfoParams shown;
  shown.showHeart = shown.showHeartPlus = shown.showGold = shown.showGoldPlus = true;
  shown.showStar = status != BraeEnvStatus::BeachPartyMap;
  return std::make_shared<const UserInfoParams>(shown);
}

}  // namespace

void BraeEnvController::OnCreate() {
  *current = this;
  EventManager::RegisterEvent(SkinCustomizePanel::UpdateEditerSkinEvent, this,
                              &BraeEnvController::UpdateEditerSkin);
  EventManager::RegisterEvent(TutorialManager::TutorialStartEvent, this, &BraeEnvController::OnTuorialStart);
  // Start and finish share a handler, because `UpdateOperable` asks for the current tutorial
  // instead of relying on the event.
  EventManager::RegisterEvent(TutorialManager::TutorialFinishEvent, this, &BraeEnvController::OnTuorialStart);
  EventManager::RegisterEvent(EventCutsceneTrigger::TriggerEvent, this,
                              &BraeEnvController::OnEventCutSceneTrigger);
}

void BraeEnvController::OnEventCutSceneTrigger(const std::string& eventName) {
  const auto event = EventConfig::Current().GetConfigItem(eventName);
  const auto characters = GameManager::Instance()->User->GetDataModel<CharacterInfoUserModel>();
  // An event without a table row, or a player without character data, unlocks nothing.
  if (!event || !characters) return;
  characters->UnlockCharactors(event->unlockCharactors);
  characters->UnlockFunFacts(event->unlockFacts);
}

// --- Status -----------------------------------------------------------------------------

void BraeEnvController::SetStatus(BraeEnvStatus status) {
  lastStatus_ = std::exchange(status_, status);
  if (const Ref<UserInfo> counters = UserInfo::Current()) counters->SetBase(CountersFor(status));
  UpdateOperable();
  // Announce the status last, so that listeners find the camera and the map already updated.
  EventManager::ExecuteEvent(StatusUpdateEvent, status);
}

void BraeEnvController::UpdateOperable() {
  const Ref<CutsceneManager> scenes = CutsceneManager::Current();
  const Ref<TutorialManager> hints = TutorialManager::Current();
  // A cut scene or tutorial blocks only the camera; the pause of the map depends on the status
  // alone.
  const bool isBlocked = (scenes && scenes->Has(CutsceneStartType::Block)) || (hints && hints->Tutorial());
  const bool lives = status_ == BraeEnvStatus::Normal || status_ == BraeEnvStatus::BeachPartyMap;
  // In `Editer`, the camera moves only while `editerSkinId_` is empty; once a skin is set, it
  // stays still. `Visit` lets it move too, although the map is paused.
  const bool isOpen =
      lives || status_ == BraeEnvStatus::Visit || (status_ == BraeEnvStatus::Editer && editerSkinId_.empty());
  if (mapCamera) mapCamera->SetOperable(isOpen && !isBlocked);
  if (map_) map_->SetPause(!lives);
}

void BraeEnvController::OnTuorialStart(const std::string& /*tutorial*/) { UpdateOperable(); }

void BraeEnvController::UpdateEditerSkin(const std::string& skinId, SkinCustomizePanelEntry /*entry*/) {
  editerSkinId_ = skinId;
  UpdateOperable();
}

// --- The map ----------------------------------------------------------------------------

Ref<Canvas> BraeEnvController::uiRoot() { return UISystem::Instance().selectCanvas; }
Ref<Canvas> BraeEnvController::uiOverlayRoot() { return UISystem::Instance().PopupCanvas; }
Ref<Rect> BraeEnvController::uiSelect() { return UISystem::Instance().uiSelect; }

bool BraeEnvController::IsMapAreaUnlock(const std::string& map) const {
  // A map without an entrance area counts as locked.
  const AreaConfig::AreaRef* const entrance = AreaConfig::Current().mapEntrance.Find(map);
  return entrance && (*entrance)->IsActive(*GameManager::Instance()->User);
}

bool BraeEnvController::CanEnterMap(const std::string& map, bool mayTip,
                                    const std::function<void()>& lockTip) const {
  const bool isOpen = IsMapAreaUnlock(map);
  // `lockTip` may be empty, and calling an empty `std::function` throws.
  if (!isOpen && mayTip && lockTip) lockTip();
  return isOpen;
}

Routine BraeEnvController::LoadMap() {
  UserModel& user = *GameManager::Instance()->User;
  // The last map may be locked for this player or have no entrance. The house is then used
  // instead, without a check of its own.
  user.SetCurrentMap(IsMapAreaUnlock(EnumText(user.LastMap())) ? user.LastMap() : MapType::House);
  map_ = Assets::Instantiate("BraeEnv")->Get<MapManager>();
  map_->SetUser(&user);
  map_->SetMapCamera(mapCamera);
  GameLoader::SetLoadingProgress(0.5f, 0);
  // Let the frame end first, so that the new progress can appear before the resources are loaded.
  co_await EndOfFrame();
  map_->LoadResouce();
}

Routine BraeEnvController::InitScene() {
  // `LoadMap` may have replaced a locked map by the house, so read `CurrentMap` here rather than
  // `LastMap`.
  const MapType map = GameManager::Instance()->User->CurrentMap();
  // Activates the town's screen only now, since it needs the map, the tables and the player.
  UISystem::Instance().selectCanvas->Object().SetActive(true);
  const Ref<Canvas> speech = UISystem::Instance().chatCanvas;
  BubbleExtension::SetBubbleParent(speech->GetNode(), speech);
  // Both of these statuses lift the pause of the map, and they do so before its `Init` runs.
  SetStatus(map == MapType::BeachParty ? BraeEnvStatus::BeachPartyMap : BraeEnvStatus::Normal);
  SoundManager::Instance()->PlayMapBGM(map);
  co_await map_->Init();
  GameLoader::SetLoadingProgress(1, 0);
  // Listeners of `InitFinishedEvent` run one frame after the progress has been set to 1.
  co_await NextFrame();
  EventManager::ExecuteEvent(InitFinishedEvent);
}

void BraeEnvController::UnLoadMap(MapType nextMap) {
  // A second call finds `map_` null and only stops the music.
  if (map_) {
    if (nextMap == MapType::BeachParty)
      for (const auto& [id, area] : map_->mapArea) area->CashSceneObject();
    // Stop the cut scenes while the map exists: the end of one can run `MapPoint::StopAction`,
    // which looks up characters in the map.
    if (const Ref<CutsceneManager> scenes = CutsceneManager::Current()) scenes->StopAllCutScene();
    GameManager::Instance()->uIPanel_LevelSelect->ForgetMarks();
    map_->Object().Destroy();
    *MapManager::_instance = map_ = nullptr;
  }
  SoundManager::Instance()->StopBGMusic();
}

}  // namespace tansy
