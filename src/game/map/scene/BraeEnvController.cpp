#include "game/map/scene/BraeEnvController.h"

#include "engine/assets/Assets.h"
#include "engine/core/SceneObject.h"
#include "game/map/scene/MapManager.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/start/GameLoader.h"
#include "game/shell/user/UserModel.h"
#include "sdk/foundation/core/EventManager.h"

namespace tansy {

using Osprey::EventManager::EventManager;

COMPONENT(BraeEnvController)

void BraeEnvController::OnCreate() { *current = this; }

void BraeEnvController::SetStatus(BraeEnvStatus status) {
  lastStatus_ = std::exchange(status_, status);
  EventManager::ExecuteEvent(StatusUpdateEvent, status);
}

Routine BraeEnvController::LoadMap() {
  const Ref<MapManager> map = Assets::Instantiate("BraeEnv")->Get<MapManager>();
  map->User = GameManager::Instance()->User.get();
  GameLoader::SetLoadingProgress(0.5f, 0);
  co_await EndOfFrame();
  map->LoadResouce();
}

Routine BraeEnvController::InitScene() {
  SetStatus(BraeEnvStatus::Normal);
  GameLoader::SetLoadingProgress(1, 0);
  co_await NextFrame();
  EventManager::ExecuteEvent("BraeEnvControllerInitFinishedEvent");
}

}  // namespace tansy
