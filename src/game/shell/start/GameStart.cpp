/*
 * Runs the start of the game as a chain of coroutines: first the interface, then the services,
 * then the panel or scene that was asked for. Each stage is awaited before the next begins, and
 * `isOver_` becomes true only after the last one. `OnCreate` lets a single instance survive, whose
 * object carries the routine through scene changes.
 */
#include "game/shell/start/GameStart.h"

#include "engine/core/App.h"
#include "engine/core/Scene.h"
#include "game/shell/panels/UIPanelBase.h"
#include "game/shell/panels/UISystem.h"
#include "sdk/foundation/assets/AssetLoaderService.h"
#include "sdk/foundation/bridge/KestrelSdk.h"
#include "sdk/foundation/core/ConfigService.h"
#include "sdk/foundation/core/TimerSystem.h"
#include "sdk/foundation/services/SDKHelper.h"
#include "sdk/foundation/util/SdkUtils.h"
#include "toolkit/ui_animation/GameActionManager.h"

namespace tansy {

COMPONENT(GameStart)

namespace {

constexpr int FramesPerSecond = 60;

}  // namespace

Ref<GameStart> GameStart::Begin(std::string opens) {
  const Ref<GameStart> start = Scene::Create("GameStart")->Add<GameStart>();
  // The key is stored after the component was added, so code that runs during `Add` must not rely
  // on it.
  start->opens_ = std::move(opens);
  return start;
}

void GameStart::OnCreate() {
  // A further instance returns here, before it could replace the first one or make its own object
  // persistent.
  if (*instance_) return Object().Destroy();
  *instance_ = this;
  Object().Persist();
}

Routine GameStart::StartAll() {
  co_await StartInterface();
  co_await StartServices();
  if (!opens_.empty()) co_await Open(opens_);
  isOver_ = true;
}

Routine GameStart::StartInterface() {
  App::SetTargetFrameRate(FramesPerSecond);
  Osprey::Timer::TimerSystem::Instance()->InitSystem();
  co_await Osprey::Addressable::AssetLoaderService::Instance.InitSystem(false);
  Object().GetOrAdd<Osprey::LowMemoryRelease>();
  Osprey::SDKHelper::Instance();
  OspreyCore::GameActionManager::InitWhenEngineStart();
  UISystem::Instance().InitSystem();
}

Routine GameStart::StartServices() {
  co_await Osprey::KestrelSdk::Instance().InitAsync();
  const Osprey::Promises::PromiseRef<> configuration = Osprey::Config::ConfigService::Initialize();
  // Rejected or not: the game starts with whatever there is.
  const std::function<bool()> isSettled = [configuration] { return !configuration->IsPending(); };
  // The condition holds its own reference to the promise, and is true once the promise is either
  // fulfilled or rejected.
  co_await Until(isSettled);
}

Routine GameStart::Open(std::string key) {
  const Ref<SceneObject> model = Assets::Load<SceneObject>(key);
  // The key doesn't say what it names, so the asset decides: if nothing loads, or the object has
  // no `UIPanelBase`, the key is treated as a scene.
  if (!model || !model->Get<UIPanelBase>()) {
    Scene::Load(key);
    co_await Until([] { return !Scene::IsLoading(); });
    co_return;
  }
  UISystem::Instance().ShowUI(std::make_shared<UIPanelDataBase>(key, UIShowLayer::Popup));
  const std::function<bool()> isShown = [key] {
    Ref<UIPanelBase> panel;
    // The wait ends when the panel exists and its `IsShowing` is false, or when no UI is in show
    // at all. Without the second case, a panel that never arrives would hold up the start forever.
    return !UISystem::Instance().HasUIInShow() ||
           (UISystem::Instance().TryGetUI(key, panel) && !panel->IsShowing);
  };
  co_await Until(isShown);
}

}  // namespace tansy
