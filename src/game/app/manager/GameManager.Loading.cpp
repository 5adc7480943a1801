// Loading of the saved game and of the town's map.

#include "game/shell/manager/GameManager.h"

#include "base/Guard.h"
#include "game/board/items/MergeTwoSystem.h"
#include "game/board/record/BookSaveSystem.h"
#include "game/book/CollectionsSceneSystem.h"
#include "game/events/bingo/ChessboardManager.h"
#include "game/events/cards/CollectCardSystem_Quillon.h"
#include "game/goals/daily/NewDailyTaskSystem.h"
#include "game/map/decorations/DressupSystem.h"
#include "game/map/scene/BraeEnvController.h"
#include "game/map/screen/UIPanel_LevelSelect.h"
#include "game/orders/customers/TaskOrderSystem.h"
#include "game/profile/topbar/TopResourceManager.h"
#include "game/shell/assets/AssetSystem.h"
#include "game/shell/manager/GameLoader.h"
#include "game/shell/wallet/Currencies.h"
#include "game/story/sound/SoundManager.h"

namespace tansy {

// Brings up the story's user, then the saved game, then the scene and its map. Later steps use
// what earlier ones have loaded, so keep the order.
Routine GameManager::Routine_LoadingToMapScene() {
  RunGuarded("Sound", [] { SoundManager::InitInstance(); });
  RunGuarded("The story's progress", [this] { InitUser(); });
  co_await LoadGameData();
  // The save methods do nothing while saves are held. Release them only after the data is loaded,
  // so that a half-loaded state can't replace the saved one.
  HoldSaves(false);

  RunGuarded("Decorations", [this] { OnAfterInitOrReloadGame(); });
  const AssetHandle scene = AssetSystem::Instance().LoadSceneAsync(EnumText(SceneType::AreaScene));
  // A null handle counts as loaded, otherwise the wait would never end.
  const std::function<bool()> isLoaded = [scene] { return !scene || scene->IsDone(); };
  co_await Until(isLoaded);

  RunGuarded("Views of the board", [] { AssetSystem::Instance().InitMergeItemOnLoading(); });
  _currSceneType = SceneType::AreaScene;
  RunGuarded("Sounds of the scene", [] { SoundManager::Instance()->OnSceneSwitched(SceneType::AreaScene); });
  GameLoader::SetLoadingProgress(0.45f, 0.3f);
  // Read this only after the scene has loaded, since the scene brings its own controller. Without
  // one, the map is skipped.
  const Ref<BraeEnvController> map = *BraeEnvController::current;
  if (map) co_await map->LoadMap();
  // Check again, because the map may have been destroyed while `LoadMap` was running.
  if (map) co_await map->InitScene();
}

Routine GameManager::LoadGameData() {
  RunGuarded("The wallet", [] { Currencies::Init(); });
  RunGuarded("The collection book", [] { BookSaveSystem::LoadData(); });
  // Replaces `playerData`, so it must come before the top bar below, which shows the experience.
  RunGuarded("The player", [this] { LoadPlayerData(); });
  RunGuarded("Double energy", [] { MergeTwoSystem::Init(); });
  // Don't wait for the next frame between these calls. During a cloud restore, the game could otherwise save
  // data from before the restore over the restored data.
  RunGuarded("Collections", [] { CollectionsSceneSystem::Instance().InitSystem(); });
  RunGuarded("The top bar", [this] {
    if (uIPanel_LevelSelect && uIPanel_LevelSelect->topResourceManager())
      uIPanel_LevelSelect->topResourceManager()->SetExperienceValue(false);
  });
  RunGuarded("Orders", [] { TaskOrderSystem::Instance().InitSystem(); });
  RunGuarded("Goals", [] { NewDailyTaskSystem::Instance().InitSystem(); });
  RunGuarded("Bingo", [] { ChessboardManager::Instance().ManagerInit(); });
  RunGuarded("Cards", [] { CollectCardSystem_Quillon::Instance().InitCollectCardSystem(); });
  // The only wait in this routine, placed after the last system has read its data.
  co_await NextFrame();
}

void GameManager::OnAfterInitOrReloadGame() { DressupSystem::Instance().InitSystem(); }

}  // namespace tansy
