#include "engine/core/Engine.h"

#include <algorithm>
#include <exception>

#include "base/Errors.h"
#include "base/Guard.h"
#include "base/Random.h"
#include "base/RunState.h"
#include "engine/assets/Assets.h"
#include "engine/audio/Audio.h"
#include "engine/core/Clock.State.h"
#include "engine/core/Lifecycle.h"
#include "engine/core/ReadyMemory.h"
#include "engine/core/Scene.h"
#include "engine/input/Input.h"
#include "engine/routines/Calls.h"
#include "engine/tween/Tweens.h"
#include "engine/ui/Interface.h"
#include "engine/web/Web.h"

namespace tansy {

namespace {

struct Appointment {
  double due;
  std::function<void()> call;
};

struct EngineState {
  std::vector<std::function<void()>> posted;
  /// The calls scheduled with `After`, sorted by time. Calls with equal times keep the order of scheduling.
  std::vector<Appointment> appointments;
  Multicast<> writeDown;
  double fixedRest = 0;
  bool paused = false;
  bool quitRequested = false;
};

RunState<EngineState> Loop;
EngineOptions CurrentOptions;
bool Running = false;
bool Quitting = false;

/// Exists while the engine calls game code. `Depth` counts these calls; it is 0 if no game code is running.
struct InCallbacks {
  InCallbacks() { ++Depth; }
  ~InCallbacks() { --Depth; }
  static inline int Depth = 0;
};

void DeliverAnswers() {
  if (!Loop->posted.empty())
    for (const auto& call : std::exchange(Loop->posted, {})) RunGuarded("[Engine.Post]", call);
  // Remove the due calls before running them: calls that they schedule wait for a later frame, even if their
  // delay is 0.
  std::vector<Appointment>& appointments = Loop->appointments;
  const auto end = std::find_if(appointments.begin(), appointments.end(),
                                [now = Clock::RealTime()](const Appointment& one) { return one.due > now; });
  if (end == appointments.begin()) return;
  const std::vector<Appointment> due(std::move_iterator(appointments.begin()), std::move_iterator(end));
  appointments.erase(appointments.begin(), end);
  for (const Appointment& appointment : due) RunGuarded("[After]", appointment.call);
}

void FlushStores() { Loop->writeDown.RaiseGuarded("[Engine.WriteDown]"); }

}  // namespace

void Engine::Start(const EngineOptions& options) {
  if (Running) throw UsageError("The engine runs already.");
  CurrentOptions = options;
  Running = true;
  Quitting = false;
  if (options.seed) Random::Seed(options.seed);
  if (options.simulated) {
    static int zone;
    zone = options.zoneMinutes;
    DateTime::LocalOffsetMinutes = [](const DateTime&) { return zone; };
  }
  FieldAt = &Scene::FieldAt;
  Clock::Get().Begin();
  Assets::Begin();
  if (options.window) ReadyMemory::Keep();
}

const EngineOptions& Engine::Options() { return CurrentOptions; }

void Engine::Step(float seconds) {
  if (!Running || Loop->paused) return;
  const InCallbacks callbacks;
  Clock::Get().Advance(seconds);

  Web::Poll();
  DeliverAnswers();
  RunGuarded("[Input]", &Input::Dispatch);

  for (Loop->fixedRest += Clock::Dt(); Loop->fixedRest >= Clock::FixedDt; Loop->fixedRest -= Clock::FixedDt)
    Lifecycle::RunFixedSteps();
  Lifecycle::RunFrame();
  Tweens::Advance(Clock::Dt(), Clock::UnscaledDt());
  // Forget sounds that have ended before the routines run. A routine that has waited for the end of a sound
  // may stop its source, and would otherwise cut off the last moments.
  Audio::Advance(Clock::UnscaledDt());
  Routines::RunFrame();
  Calls::RunFrame();
  Interface::Animate(Clock::Dt());
  Lifecycle::RunLateFrame();

  Interface::UpdateLayouts();
  if (CurrentOptions.window) Interface::Draw();
  Routines::RunEndOfFrame();
  Lifecycle::DestroyMarked();
  FlushStores();
}

void Engine::Pause() {
  if (!Running || std::exchange(Loop->paused, true)) return;
  const InCallbacks callbacks;
  Lifecycle::CallAll(Callback::AppPause, "OnAppPause",
                     [](Component& component) { component.OnAppPause(true); });
  FlushStores();
}

void Engine::Resume() {
  if (!Running || !std::exchange(Loop->paused, false)) return;
  const InCallbacks callbacks;
  Lifecycle::CallAll(Callback::AppPause, "OnAppPause",
                     [](Component& component) { component.OnAppPause(false); });
}

void Engine::SetFocused(bool focused) {
  if (!Running) return;
  const InCallbacks callbacks;
  Lifecycle::CallAll(Callback::AppFocus, "OnAppFocus",
                     [focused](Component& component) { component.OnAppFocus(focused); });
}

bool Engine::IsPaused() { return Running && Loop->paused; }
void Engine::RequestQuit() { Loop->quitRequested = true; }
bool Engine::QuitRequested() { return Running && Loop->quitRequested; }
bool Engine::IsQuitting() { return Quitting; }

void Engine::Quit() {
  // If a callback calls this function, quit only after the frame: the callback still needs the engine.
  if (Running && InCallbacks::Depth > 0) return RequestQuit();
  if (!Running || std::exchange(Quitting, true)) return;
  Lifecycle::CallAll(Callback::AppQuit, "OnAppQuit", [](Component& component) { component.OnAppQuit(); });
  FlushStores();
  Lifecycle::DisposeScene(true);
  FlushStores();
  Routines::StopAll();
  RunStates::EndRun();
  Running = false;
}

void Engine::Post(std::function<void()> call) { Loop->posted.push_back(std::move(call)); }
Multicast<>& Engine::WriteDown() { return Loop->writeDown; }

void After(double milliseconds, std::function<void()> call) {
  std::vector<Appointment>& appointments = Loop->appointments;
  // Treat NaN as 0. A call with the time NaN would block all calls behind it in the sorted list.
  const double due = Clock::RealTime() + (milliseconds > 0 ? milliseconds / 1000 : 0);
  const auto place = std::upper_bound(appointments.begin(), appointments.end(), due,
                                      [](double time, const Appointment& other) { return time < other.due; });
  appointments.insert(place, {due, std::move(call)});
}

}  // namespace tansy
