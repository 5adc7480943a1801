// Measures a frame with 5,000 tweens, compared with a plain loop that moves the same nodes.
#include "Compare.h"
#include "engine/core/Engine.h"
#include "engine/core/Scene.h"
#include "engine/tween/Sequence.h"
#include "engine/tween/Tweens.h"

namespace tansy {
namespace {

// Each benchmark creates a `Run`, which starts the engine with 5000 nodes and quits it at the end.
// The tween benchmarks set up their tweens and step the engine once before the loop, then time
// `Tweens::Advance` alone. `BareLoop` computes the positions itself, and `StartingAndStopping`
// does its setup inside the timed loop.
constexpr int Count = 5000;
constexpr float Frame = 1.0f / 60;

class Run {
 public:
  Run() {
    Engine::Start({});
    for (int i = 0; i < Count; ++i) nodes.push_back(Scene::Create("node")->GetNode());
  }
  // Members are destroyed after this body, so the refs in `nodes` still exist while the engine
  // quits.
  ~Run() { Engine::Quit(); }

  std::vector<Ref<Node>> nodes;
};

void BareLoop(benchmark::State& state) {
  struct Movement {
    Ref<Node> node;
    Vec3 from, to;
    float time = 0;
  };
  const Run run;
  std::vector<Movement> movements;
  for (const Ref<Node>& node : run.nodes) movements.push_back({node, {0, 0, 0}, {100, 50, 0}});
  for (auto _ : state) {
    for (Movement& one : movements) {
      one.time += Frame;
      // Subtracting 1 instead of setting 0 keeps the overshoot: 1.01 becomes 0.01. The easing thus
      // never gets a time above 1.
      if (one.time > 1) one.time -= 1;
      one.node->SetLocalPosition(one.from + (one.to - one.from) * Easing::QuadOut(one.time));
    }
  }
}

void RunningTweens(benchmark::State& state) {
  const Run run;
  for (const Ref<Node>& node : run.nodes) Tween::LocalPosition(node, {100, 50, 0}, 1).Loops(-1);
  Engine::Step(Frame);
  for (auto _ : state) Tweens::Advance(Frame, Frame);
}

void RunningSequences(benchmark::State& state) {
  const Run run;
  // One pass takes 0.2 + 0.1 + 0.2 = 0.5 seconds, or about 30 calls of `Advance`.
  for (const Ref<Node>& node : run.nodes)
    Sequence()
        .Append(Tween::LocalY(node, 30, 0.2f))
        .AppendPause(0.1f)
        .Append(Tween::LocalY(node, 0, 0.2f))
        .Loops(-1);
  Engine::Step(Frame);
  for (auto _ : state) Tweens::Advance(Frame, Frame);
}

void NoTweens(benchmark::State& state) {
  const Run run;
  Tween::LocalX(run.nodes[0], 1, 0);
  Engine::Step(Frame);
  for (auto _ : state) Tweens::Advance(Frame, Frame);
}

// `Advance` is timed along with the starts and stops, so the result covers the whole frame in
// which 5000 tweens come and go.
void StartingAndStopping(benchmark::State& state) {
  const Run run;
  for (auto _ : state) {
    for (const Ref<Node>& node : run.nodes) Tween::LocalX(node, 1, 1).Ease(Ease::InSine).Stop();
    Tweens::Advance(Frame, Frame);
  }
}

BENCHMARK(BareLoop)->Unit(benchmark::kMicrosecond);
BENCHMARK(RunningTweens)->Unit(benchmark::kMicrosecond);
BENCHMARK(RunningSequences)->Unit(benchmark::kMicrosecond);
BENCHMARK(NoTweens)->Unit(benchmark::kNanosecond);
BENCHMARK(StartingAndStopping)->Unit(benchmark::kMicrosecond);
COMPARE(RunningTweens, BareLoop);
COMPARE(RunningSequences, BareLoop);

}  // namespace
}  // namespace tansy
