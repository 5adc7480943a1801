// Measures frames of the town. Without drawing, and while nothing is touched, the
// budget is 0.3 ms. With drawing, it is 3 ms of one core while only people and animals
// move, and 10 ms on eight cores while the map is dragged or pinched on a large phone.

#include <cmath>

#include "Compare.h"
#include "engine/input/Input.h"
#include "engine/ui/Interface.h"
#include "game/RunningGame.h"
#include "game/map/scene/MapManager.h"
#include "game/shell/manager/GameManager.h"
#include "game/story/cutscenes/BuiltLooks.h"
#include "game/story/cutscenes/CutsceneManager.h"
#include "game/story/tasks/TaskConfig.h"
#include "game/story/user/UserModel.h"

namespace tansy {
namespace {

/// The game with a town that is built completely, and with its people walking.
class FullTown : public RunningGame {
 public:
  explicit FullTown(int width = 540, int height = 960) : RunningGame(width, height) {
    UserModel& user = *GameManager::Instance()->User;
    for (const auto& [id, task] : TaskConfig::Current().items)
      user.GetTaskInfo(id)->SetStatus(TaskStatus::Finish, false);
    // Run the game for ten seconds, and skip the opening scene, which begins at some time during these
    // seconds.
    for (int i = 0; i < 10; ++i) {
      Run(60);
      if (const Ref<Cutscene> scene = CutsceneManager::Current()->Get(CutsceneStartType::Block))
        scene->Skip();
    }
    BuiltLooks::Recover();
    MapManager::Current()->UpdateViews();
    Run(240);
  }
};

void TownAtRest(benchmark::State& state) {
  const FullTown town;
  for (auto _ : state) Engine::Step(RunningGame::Frame);
}

/// Runs a frame and paints it, as a window does.
void Show() {
  Engine::Step(RunningGame::Frame);
  Interface::Draw();
}

/// Measures the town while only its people, butterflies and clouds move.
void TownLiving(benchmark::State& state) {
  const FullTown town(720, 1280);
  for (int i = 0; i < 210; ++i) Show();
  for (auto _ : state) Show();
}

void TownDragged(benchmark::State& state) {
  const FullTown town(1080, 1920);
  const Vec2 middle(540, 800);
  Input::Press(0, middle);
  float turn = 0;
  const auto move = [&] {
    turn += 0.03f;
    Input::Move(0, middle + Vec2(std::cos(turn), std::sin(turn)) * 350.0f);
    Show();
  };
  // Drag the map in a full circle before measuring, so that everything that comes into view is already
  // cached.
  for (int i = 0; i < 210; ++i) move();
  for (auto _ : state) move();
}

/// Measures the town while two fingers move apart and together again.
void TownPinched(benchmark::State& state) {
  const FullTown town(1080, 1920);
  float turn = 0;
  const auto move = [&] {
    turn += 0.03f;
    const Vec2 apart(250 + 200 * std::sin(turn), 0);
    Input::Move(0, Vec2(540, 800) - apart);
    Input::Move(1, Vec2(540, 800) + apart);
    Show();
  };
  Input::Press(0, {290, 800});
  Input::Press(1, {790, 800});
  for (int i = 0; i < 210; ++i) move();
  for (auto _ : state) move();
}
BENCHMARK(TownAtRest)->Unit(benchmark::kMicrosecond);
// The painter works on all cores, so the CPU time of the whole process is measured.
BENCHMARK(TownLiving)->Unit(benchmark::kMillisecond)->MeasureProcessCPUTime()->UseRealTime();
BENCHMARK(TownDragged)->Unit(benchmark::kMillisecond)->MeasureProcessCPUTime()->UseRealTime();
BENCHMARK(TownPinched)->Unit(benchmark::kMillisecond)->MeasureProcessCPUTime()->UseRealTime();

}  // namespace
}  // namespace tansy
