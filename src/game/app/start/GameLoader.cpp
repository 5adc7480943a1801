#include "game/shell/manager/GameLoader.h"

#include "base/Guard.h"
#include "base/Numbers.h"
#include "device/NativeSdk.h"
#include "engine/core/App.h"
#include "engine/core/Clock.h"
#include "engine/core/Scene.h"
#include "game/board/player/PlayerData.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/board/record/MergeMapData.h"
#include "game/economy/gifts/PushGiftManager.h"
#include "game/economy/messages/InAppMessageSystem.h"
#include "game/economy/oneandone/OneAndOneGiftPack.h"
#include "game/economy/online/ActivitySystemOpenConfig.h"
#include "game/economy/promotion/CrossPromotionADSystem.h"
#include "game/economy/shop/ShopSystem.h"
#include "game/events/battle_pass/BattlePassSystem.h"
#include "game/lessons/UI_TutorManager.h"
#include "game/map/scene/MapManager.h"
#include "game/map/screen/UIPanel_LevelSelect.h"
#include "game/profile/achievements/ArchievementManager.h"
#include "game/profile/achievements/UI_AchievementNotice.h"
#include "game/profile/cloud/Black_Board.h"
#include "game/profile/cloud/CloudSystem.h"
#include "game/profile/notices/PushNotificationSystem.h"
#include "game/profile/topbar/TopResourceManager.h"
#include "game/shell/audio/AudioManager.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/names/Consts.h"
#include "game/shell/panels/UISystem.h"
#include "game/shell/popups/UIPanel_Loading.h"
#include "game/shell/services/LanguageManager.h"
#include "game/shell/tables/GameConfig.h"
#include "game/shell/tools/DebugSetting.h"
#include "game/widgets/overlays/BlackScreen.h"
#include "sdk/foundation/assets/AssetLoaderService.h"
#include "sdk/foundation/bridge/KestrelSdk.h"
#include "sdk/foundation/core/ConfigService.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "sdk/foundation/core/TimerSystem.h"
#include "sdk/foundation/services/SDKHelper.h"
#include "sdk/foundation/util/SdkUtils.h"
#include "sdk/online/accounts/FirebaseSystem.h"
#include "sdk/online/mail/MailSystem.h"
#include "sdk/online/messages/SnapMessageSystem.h"
#include "sdk/online/promotion/PloverSystem.h"
#include "toolkit/ui_animation/GameActionManager.h"
#include "toolkit/ui_animation/UI_Manager.h"

namespace tansy {

using Osprey::SaveData::SaveUtils;

COMPONENT(GameLoader)
MEMBERS_OF(GameLoader, loadingCanvas)

namespace {

constexpr int FramesPerSecond = 60;
constexpr double LongestAccountCheck = 10;
/// Save key that shows that the saved data belongs to this game. If this key and `SecondNewDataMark` are both
/// missing, the data belongs to an older game and is deleted.
constexpr const char* NewDataMark = "TANSY2_NEWDATATAG2";
/// A second key with the same meaning as `NewDataMark`. The save file is sorted by key, so this name lies in
/// another part of it. If one part is damaged, the key in the other part keeps the game from deleting all
/// saved data.
constexpr const char* SecondNewDataMark = "A_NEWDATATAG2";

Ref<UIPanel_Loading> LoadingPanel() {
  Ref<UIPanel_Loading> panel;
  UISystem::Instance().TryGetUI(Consts::UIPanel_Loading, panel);
  return panel;
}

Ref<UIPanel_LevelSelect> MapScreen() {
  const Ref<GameManager> game = GameManager::Instance();
  return game ? game->uIPanel_LevelSelect : nullptr;
}

}  // namespace

Ref<GameLoader> GameLoader::Begin(std::string opens) {
  const Ref<GameLoader> loader = Scene::Create("GameLoader")->Add<GameLoader>();
  loader->keyToOpen_ = std::move(opens);
  loader->teaches_ = false;
  return loader;
}

void GameLoader::OnCreate() {
  // If a scene that contains a `GameLoader` is loaded while the game is running, there is a second loader.
  // Destroy it.
  if (*Instance) return Object().Destroy();
  *Instance = this;
  Object().Persist();
}

void GameLoader::SetLoadingProgress(float value, float duration) {
  if (const Ref<UIPanel_Loading> panel = LoadingPanel()) panel->SetLoadingProcess(value, duration);
}

Routine GameLoader::StartLoading() {
  co_await StartInterface();
  co_await StartServices();
  if (!teaches_) {
    UI_TutorManager::CloseTutor();
    for (const char* seen : {Consts::SaveKey_Tutorial_StartVideo, Consts::SaveKey_Tutorial_FirstEnterScene})
      SaveUtils::SetBool(seen, true);
  }
  co_await GameManager::Instance()->Routine_LoadingToMapScene();

  RefreshGameData();
  if (const Ref<TopResourceManager> bar = UISystem::Instance().topResourceManager)
    bar->Object().SetActive(true);
  RunGuarded("The shop's mark", [] { ShopSystem::Instance().CheckShopRedPointActive(); });
  co_await NextFrame();

  const bool mayHaveOldGame = GameManager::Instance()->playerData->Experience == 0;
  if (!RunGuarded("The sign-in", [this] { SignIn(); })) IsCheckingAccount = false;
  if (mayHaveOldGame) co_await WaitForAccount();
  co_await Until([] { return !*CloudSystem::isStartResetData; });
  InitActivity();
  if (LoadingPanel()) {
    co_await PlayIntro();
    // When the player enters the town for the first time, show it through a round opening in a black screen.
    // The opening grows until the whole town is visible.
    const Ref<BlackScreen> curtain = BlackScreen::Current();
    if (curtain && !SaveUtils::GetBool(Consts::SaveKey_Tutorial_FirstEnterScene)) curtain->ZoomOut();
    UISystem::Instance().HideUI(LoadingPanel());
    AudioManager::Instance()->PlayAreaBGM();
  }

  IsLoadingFinish = true;
  SaveUtils::SetBool(SecondNewDataMark, true);
  if (const Ref<MapManager> map = MapManager::Current())
    map->MapSceneLoadInSceneEvent.RaiseGuarded("The map's beginning");
  RunGuarded("Blocked accounts", [] {
    Black_Board::Instance().CheckBlockAccountData();
    Black_Board::Instance().ReadBlockedState();
  });
  RunGuarded("The player's level", [] {
    GameManager::Instance()->playerData->CelebrateMissedLevel();
    GameManager::Instance()->CheckExpLevel();
  });
  RunGuarded("New achievements", &UI_AchievementNotice::ShowWaiting);
  RunGuarded("Promotion", [] { PloverSystem::Init(); });
  if (!keyToOpen_.empty()) co_await Open(keyToOpen_);
  isOver_ = true;
  co_await BuildBoardItems();
}

Routine GameLoader::StartInterface() {
  App::SetTargetFrameRate(FramesPerSecond);
  Osprey::Timer::TimerSystem::Instance()->InitSystem();
  co_await Osprey::Addressable::AssetLoaderService::Instance.InitSystem(false);
  Object().GetOrAdd<Osprey::LowMemoryRelease>();
  Osprey::SDKHelper::Instance();
  OspreyCore::GameActionManager::InitWhenEngineStart();
  LanguageManager::Initialize();
  UISystem::Instance().InitSystem();
  ConnectFeatures();
  co_await UIPanel_Loading::ShowAndWait();
  if (loadingCanvas) loadingCanvas->Destroy();
  SetLoadingProgress(0, 0.3f);
  co_await EndOfFrame();
}

Routine GameLoader::StartServices() {
  SetLoadingProgress(0.3f, 5.5f);
  co_await Osprey::KestrelSdk::Instance().InitAsync();
  const Osprey::Promises::PromiseRef<> configuration = Osprey::Config::ConfigService::Initialize(false);
  // Wait until the configuration is loaded or loading it has failed. In both cases, the game continues with
  // the values that are available.
  const std::function<bool()> isSettled = [configuration] { return !configuration->IsPending(); };
  co_await Until(isSettled);
  WipeStoreOfOldGame();
  GameConfig::Instance()->LoadAllConfig();
  SetLoadingProgress(0.4f, 0);
  co_await EndOfFrame();
}

void GameLoader::WipeStoreOfOldGame() {
  if (SaveUtils::HasKey(NewDataMark)) return;
  // If the saved data can't be read, all keys seem to be missing. Nothing may be deleted then. To find out
  // whether the data can be read, write a key and read it back.
  SaveUtils::SetBool(NewDataMark, true);
  if (!SaveUtils::HasKey(NewDataMark)) return Log::Error("The store does not answer.");
  if (SaveUtils::HasKey(SecondNewDataMark)) return;
  SaveUtils::DeleteAll();
  SaveUtils::SetBool(NewDataMark, true);
}

void GameLoader::RefreshGameData() {
  constexpr std::pair<const char*, void (*)()> systems[] = {
      {"The shop", [] { ShopSystem::Instance().InitSystem(); }},
      {"Notifications", [] { PushNotificationSystem::Instance().InitSystem(); }},
      {"Achievements", [] { ArchievementManager::Instance().InitSystem(); }},
      {"Gifts", [] { PushGiftManager::Instance().InitPushGift(); }},
      {"The battle pass", [] { BattlePassSystem::Instance().InitSystem(); }},
  };
  for (const auto& [name, init] : systems)
    if (!RunGuarded(name, init)) DebugSetting::LogError(std::string("[RefreshGameData] ") + name);
}

void GameLoader::InitActivity() {
  const auto showOffers = [] {
    if (const Ref<UIPanel_LevelSelect> screen = MapScreen()) screen->CheckAutoShowPackToday();
  };
  RunGuarded("Other games", [] { CrossPromotionADSystem::Instance().InitSystem(); });
  RunGuarded("Activities", [&showOffers] {
    ActivitySystem::Instance().InitSystemAsync(ActivitySystemOpenConfig(), showOffers, nullptr);
  });
  RunGuarded("Messages", [] {
    InAppMessageSystem::Instance().InitSystem();
    NativeSdk::Get()->Messages().ConfirmStored();
  });
  RunGuarded("Gift packs", [] { OneAndOneGiftPack::Instance().Init(); });
  RunGuarded("Offers", showOffers);
}

void GameLoader::SignIn() {
  const Ref<GameLoader> self = this;
  FirebaseSystem& accounts = FirebaseSystem::Instance();
  accounts.InitSystem();
  accounts.SetFirebaseConnectedCallback([self] {
    if (self) self->OnConnected();
  });
  // The activities must exist before a cloud restore sets their progress.
  ActivitySystem::Instance().InitSystemAsync(ActivitySystemOpenConfig(), nullptr, nullptr);
  IsCheckingAccount = true;
  accounts.SignInAuto(
      [self](const std::string& result) {
        if (self) self->OnSignedIn(result);
      },
      [self](const std::string&, const std::string&) {
        if (self) self->IsCheckingAccount = false;
      });
}

void GameLoader::OnSignedIn(const std::string& result) {
  const Ref<CloudSystem> cloud = CloudSystem::Instance();
  if (result == "DownloadCloudDataForce") return cloud->ForceDownloadCloudData(CloudSystem::Asked::No);
  // If the game was closed before the player has entered the town on this device, the account is already
  // known, but its town hasn't been restored yet.
  const bool isFirstStart =
      result == "NeedCheckCloudData" || !SaveUtils::GetBool(Consts::SaveKey_Tutorial_FirstEnterScene);
  if (!isFirstStart) IsCheckingAccount = false;
  FirebaseSystem::Instance().SetCheckCloudDataFinish(false);
  cloud->JustifyFirestorePlayerData(isFirstStart);
}

void GameLoader::OnConnected() {
  OspreyCore::UI_Manager::Instance()->InvokeRefreshEvent("", "Setting_RefreshSignInState");
  if (IsLoadingFinish) Black_Board::Instance().ReadBlockedState();
  MailSystem::Instance().InitSystem([] {
    if (const Ref<UIPanel_LevelSelect> screen = MapScreen()) screen->RefreshMailRedPoint();
  });
  SnapMessageSystem& messages = SnapMessageSystem::Instance();
  messages.AddListener("need_download_data", [](const Json& value) {
    bool isNeeded = false;
    if (TryParseBool(value.ToText(), isNeeded) && isNeeded)
      CloudSystem::Instance()->JustifyFirestorePlayerData(false);
  });
  messages.InitSystem();
  GameManager::Instance()->CheckHelpEngagement();
}

Routine GameLoader::WaitForAccount() {
  const double end = Clock::RealTime() + LongestAccountCheck;
  // Once a cloud restore has begun, wait for its end, regardless of the time limit.
  const std::function<bool()> isOver = [this, end] {
    return !IsCheckingAccount || (Clock::RealTime() >= end && !*CloudSystem::isStartResetData);
  };
  co_await Until(isOver);
  IsCheckingAccount = false;
}

Routine GameLoader::PlayIntro() {
  const Ref<UIPanel_Loading> panel = LoadingPanel();
  if (!IsOldPlayerFirstEnter && !SaveUtils::GetBool(Consts::SaveKey_Tutorial_StartVideo)) {
    SaveUtils::SetBool(Consts::SaveKey_Tutorial_StartVideo, true);
    co_await panel->PlayVideo();
  }
  co_await NextFrame();
}

Routine GameLoader::BuildBoardItems() {
  std::vector<std::string> items;
  if (const auto board = MergeLevelManager::Instance().Find(MergeLevelManager::MapName_Main))
    for (const auto& [cell, item] : board->itemDataDict) items.push_back(item->PrefabName);
  for (const std::string& item : items) {
    co_await NextFrame();
    Assets::Load<SceneObject>(item);
  }
}

Routine GameLoader::Open(std::string key) {
  const Ref<SceneObject> model = Assets::Load<SceneObject>(key);
  if (!model || !model->Get<UIPanelBase>()) {
    Scene::Load(key);
    co_await Until([] { return !Scene::IsLoading(); });
    co_return;
  }
  UISystem::Instance().ShowUI(key, UIShowLayer::Popup);
  const std::function<bool()> isShown = [key] {
    Ref<UIPanelBase> panel;
    return !UISystem::Instance().HasUIInShow() ||
           (UISystem::Instance().TryGetUI(key, panel) && !panel->IsShowing);
  };
  co_await Until(isShown);
}

}  // namespace tansy
