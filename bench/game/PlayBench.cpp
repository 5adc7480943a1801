// Measures what a player notices: the time until the town can be touched, and the slowest frame on
// a large phone, while a finger moves for ten seconds and while panels open. The budget is 1000 ms
// for the start and 16 ms of real time for a frame, so measure on a machine that does nothing else.

#include <algorithm>
#include <chrono>
#include <cmath>
#include <thread>

#include "Compare.h"
#include "engine/core/Scene.h"
#include "engine/input/Input.h"
#include "engine/ui/Interface.h"
#include "game/RunningGame.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/events/battle_pass/BattlePassSystem.h"
#include "game/events/cards/CollectCardSystem.h"
#include "game/shell/names/Consts.h"
#include "game/shell/panels/UISystem.h"

namespace tansy {
namespace {

using Time = std::chrono::steady_clock;
double MillisecondsSince(Time::time_point begin) {
  return std::chrono::duration<double, std::milli>(Time::now() - begin).count();
}

/// Moves a finger back and forth through the middle of the screen, and reports the slowest frame. `way` is
/// the vector from the middle to one end of the movement, in pixels.
void MoveFinger(benchmark::State& state, Vec2 way) {
  constexpr Vec2 Middle(540, 900);
  const auto show = [] {
    Engine::Step(RunningGame::Frame);
    Interface::Draw();
  };
  for (int i = 0; i < 120; ++i) show();
  Input::Press(0, Middle);
  float turn = 0;
  double slowest = 0;
  for (auto _ : state) {
    const Time::time_point begin = Time::now();
    Input::Move(0, Middle + way * std::sin(turn += 0.05f));
    show();
    slowest = std::max(slowest, MillisecondsSince(begin));
  }
  state.counters["slowest"] = slowest;
}

void Open(const std::string& panel) {
  if (panel == Consts::UIPanel_Merge)
    MergeLevelManager::Instance().ShowMergePanelByLevelType(MergeLevelManager::MapName_Main);
  else
    UISystem::Instance().ShowUI(panel, UIShowLayer::Popup);
}

void FingerInTown(benchmark::State& state) {
  const RunningGame game(1080, 1920);
  MoveFinger(state, {0, 500});
}
void FingerOnBoard(benchmark::State& state) {
  const RunningGame game(1080, 1920);
  Open(Consts::UIPanel_Merge);
  MoveFinger(state, {300, 200});
}
void FingerInBook(benchmark::State& state) {
  const RunningGame game(1080, 1920);
  Open("UIPanel_Collection");
  MoveFinger(state, {0, 600});
}
void FingerInAlbum(benchmark::State& state) {
  const RunningGame game(1080, 1920);
  Open(CollectCardSystem::UIPanel_CollectCard);
  MoveFinger(state, {500, 0});
}
void FingerInPass(benchmark::State& state) {
  const RunningGame game(1080, 1920);
  BattlePassSystem::Instance().AddBattlePassScore(500);
  Open("UIPanel_BattlePass_SpaSeason");
  MoveFinger(state, {0, 600});
}

/// Measures the time from the engine's start until the town is drawn for the first time. The frames of the
/// loading panel run, too, but are not drawn. The operating system has the files in its cache already, as
/// when a player starts the game a second time.
void StartToTown(benchmark::State& state) {
  for (auto _ : state) {
    const Time::time_point begin = Time::now();
    const RunningGame game(1080, 1920);
    Interface::Draw();
    state.SetIterationTime(MillisecondsSince(begin) / 1000);
  }
}

/// Returns the duration of the slowest frame in milliseconds. Runs 60 frames a second, as a window does, so
/// that other threads get the same time as in the game.
double SlowestFrame(int frames) {
  constexpr std::chrono::microseconds Pace(16'667);
  double slowest = 0;
  for (int i = 0; i < frames; ++i) {
    const Time::time_point begin = Time::now();
    Engine::Step(RunningGame::Frame);
    slowest = std::max(slowest, MillisecondsSince(begin));
    std::this_thread::sleep_until(begin + Pace);
  }
  return slowest;
}

/// Opens and closes a panel twice in a game that has just started. Reports the slowest frame for the first
/// and for the second time.
void PanelOpens(benchmark::State& state, const char* panel) {
  for (auto _ : state) {
    const RunningGame game(1080, 1920, true);
    SlowestFrame(120);
    for (const char* time : {"first", "again"}) {
      Open(panel);
      const double opening = SlowestFrame(60);
      UISystem::Instance().HideUI(panel);
      state.counters[time] = std::max(opening, SlowestFrame(60));
    }
  }
}

#define FINGER(Name) \
  BENCHMARK(Name)->Iterations(600)->Unit(benchmark::kMillisecond)->MeasureProcessCPUTime()->UseRealTime()
FINGER(FingerInTown);
FINGER(FingerOnBoard);
FINGER(FingerInBook);
FINGER(FingerInAlbum);
FINGER(FingerInPass);
#define OPENS(Name, panel) \
  BENCHMARK_CAPTURE(PanelOpens, Name, panel)->Iterations(1)->Unit(benchmark::kMillisecond)
OPENS(Board, Consts::UIPanel_Merge);
OPENS(Book, "UIPanel_Collection");
OPENS(Shop, "UI_InternalShop");
OPENS(Settings, "UIPanel_Setting");
OPENS(Tasks, "UIPanel_AllTask");
OPENS(Goals, "UIPanel_NewDailyTask");
BENCHMARK(StartToTown)->Iterations(5)->Unit(benchmark::kMillisecond)->UseManualTime();

}  // namespace
}  // namespace tansy
