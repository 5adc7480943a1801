// What a frame of the town costs: its rules while nobody touches it, which have 0.3 ms, and
// everything with the picture of a large phone while the map is dragged, which has 16 ms.

#include <cmath>

#include "Compare.h"
#include "engine/core/Screen.h"
#include "engine/input/Input.h"
#include "engine/ui/DrawList.h"
#include "game/RunningGame.h"

namespace tansy {
namespace {

void TownAtRest(benchmark::State& state) {
  const RunningGame game;
  RunningGame::Run(240);
  for (auto _ : state) Engine::Step(RunningGame::Frame);
}

void TownDragged(benchmark::State& state) {
  const RunningGame game(1080, 1920);
  RunningGame::Run(240);
  DrawList list;
  Painter painter;
  const Vec2 middle(540, 800);
  Input::Press(0, middle);
  float turn = 0;
  for (auto _ : state) {
    turn += 0.03f;
    Input::Move(0, middle + Vec2(std::cos(turn), std::sin(turn)) * 350.0f);
    Engine::Step(RunningGame::Frame);
    painter.Begin(Screen::Width(), Screen::Height(), Color::Black);
    list.Collect();
    list.Paint(painter);
    painter.Finish();
  }
}
BENCHMARK(TownAtRest)->Unit(benchmark::kMicrosecond);
BENCHMARK(TownDragged)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace tansy
