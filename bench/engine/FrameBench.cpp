// Measures how fast the engine runs components, routines (its coroutines) and event handlers, and how fast it
// reads and writes records (structs with a MEMBERS list). Each is compared with code that does the same work
// without the engine.

#include <functional>

#include "Compare.h"
#include "base/Delegate.h"
#include "base/Members.h"
#include "engine/core/Engine.h"
#include "engine/core/Scene.h"

namespace tansy {
namespace {

constexpr int Count = 10'000;
constexpr float Frame = 1.0f / 60;

class Stepped final : public Component {
 public:
  void OnFrame() override { benchmark::DoNotOptimize(++frames_); }
  Routine WaitAndEnd() {
    co_await NextFrame();
    benchmark::DoNotOptimize(++frames_);
  }

 private:
  int frames_ = 0;
};
class Resting final : public Component {};
COMPONENT(Stepped)
COMPONENT(Resting)

/// The engine with `stepped` components that do something in each frame, and `resting` components that don't.
/// Each component is on an object of its own.
class Run {
 public:
  explicit Run(int stepped, int resting = 0) {
    Engine::Start({});
    for (int i = 0; i < stepped; ++i) all.push_back(Scene::Create("object")->Add<Stepped>());
    for (int i = 0; i < resting; ++i) Scene::Create("object")->Add<Resting>();
    Engine::Step(Frame);
  }
  ~Run() { Engine::Quit(); }

  std::vector<Ref<Stepped>> all;
};

// --- Frames ---------------------------------------------------------------------

/// A plain C++ object. The time to call its `OnFrame` is compared with that of a component. Like a scene
/// object, it has a name and a position, so that reading it from memory takes about as long.
struct BareObject {
  virtual ~BareObject() = default;
  virtual void OnFrame() { benchmark::DoNotOptimize(++frames); }
  std::string name = "object";
  float place[24] = {};
  int frames = 0;
};

void BareCalls(benchmark::State& state) {
  std::vector<std::unique_ptr<BareObject>> all;
  for (int i = 0; i < Count; ++i) all.push_back(std::make_unique<BareObject>());
  for (auto _ : state)
    for (const auto& one : all) one->OnFrame();
}
void FrameOfComponents(benchmark::State& state) {
  const Run run(Count);
  for (auto _ : state) Engine::Step(Frame);
}
void FrameWithRestingOnes(benchmark::State& state) {
  const Run run(Count, Count);
  for (auto _ : state) Engine::Step(Frame);
}
BENCHMARK(BareCalls)->Unit(benchmark::kMicrosecond);
BENCHMARK(FrameOfComponents)->Unit(benchmark::kMicrosecond);
BENCHMARK(FrameWithRestingOnes)->Unit(benchmark::kMicrosecond);
COMPARE(FrameOfComponents, BareCalls);
COMPARE(FrameWithRestingOnes, FrameOfComponents);

// --- Routines -------------------------------------------------------------------

/// A state machine that does the same work as the routine `Stepped::WaitAndEnd`. The speed of routines is
/// compared with it.
struct BareStates {
  virtual ~BareStates() = default;
  virtual bool Step() {
    benchmark::DoNotOptimize(++frames);
    return ++state == 2;
  }
  int state = 0, frames = 0;
};

void BareStateMachines(benchmark::State& state) {
  std::vector<std::unique_ptr<BareStates>> running;
  for (auto _ : state) {
    for (int i = 0; i < Count; ++i) running.push_back(std::make_unique<BareStates>());
    for (int frame = 0; frame < 2; ++frame)
      std::erase_if(running, [](const std::unique_ptr<BareStates>& one) { return one->Step(); });
  }
}
void RoutinesFromStartToEnd(benchmark::State& state) {
  const Run run(1);
  const Ref<Stepped> host = run.all[0];
  for (auto _ : state) {
    for (int i = 0; i < Count; ++i) host->Start(host->WaitAndEnd());
    Engine::Step(Frame);
    Engine::Step(Frame);
  }
}
void RoutinesStopped(benchmark::State& state) {
  const Run run(1);
  const Ref<Stepped> host = run.all[0];
  std::vector<RoutineHandle> started(Count);
  for (auto _ : state) {
    for (RoutineHandle& routine : started) routine = host->Start(host->WaitAndEnd());
    for (RoutineHandle& routine : started) host->Stop(routine);
  }
}
BENCHMARK(BareStateMachines)->Unit(benchmark::kMicrosecond);
BENCHMARK(RoutinesFromStartToEnd)->Unit(benchmark::kMicrosecond);
BENCHMARK(RoutinesStopped)->Unit(benchmark::kMicrosecond);
COMPARE(RoutinesFromStartToEnd, BareStateMachines);
COMPARE(RoutinesStopped, BareStateMachines);

// --- Handlers -------------------------------------------------------------------

constexpr int Handlers = 10;

struct Listener {
  void Hear(int value) { benchmark::DoNotOptimize(heard += value); }
  int heard = 0;
};

void FunctionsCalled(benchmark::State& state) {
  std::vector<Listener> listeners(Handlers);
  std::vector<std::function<void(int)>> functions;
  for (Listener& listener : listeners)
    functions.emplace_back([&listener](int value) { listener.Hear(value); });
  for (auto _ : state)
    for (const std::function<void(int)>& function : functions) function(1);
}
void HandlersRaised(benchmark::State& state) {
  std::vector<Listener> listeners(Handlers);
  Multicast<int> happened;
  for (Listener& listener : listeners) happened.Add(&listener, &Listener::Hear);
  for (auto _ : state) happened.Raise(1);
}
BENCHMARK(FunctionsCalled);
BENCHMARK(HandlersRaised);
COMPARE(HandlersRaised, FunctionsCalled);

// --- Records --------------------------------------------------------------------

struct Saved {
  int id = 1, level = 2, coins = 3, energy = 4, stars = 5, day = 6, streak = 7, order = 8, chest = 9,
      pass = 10;
  float volume = 0.5f, zoom = 1.25f;
  bool music = true, sounds = true, guided = false;
  std::string name = "Tansy", town = "Brae", language = "en", item = "Item_Flower_3", note = "a few words";
  MEMBERS(Saved, id, level, coins, energy, stars, day, streak, order, chest, pass, volume, zoom, music,
          sounds, guided, name, town, language, item, note)
};

// Reads and writes each field without `MEMBERS`, for comparison with `RecordReadAndWritten`. In both
// benchmarks, the JSON members are in the order of the fields.
void FieldsByHand(benchmark::State& state) {
  const Json json = WriteRecord(Saved());
  for (auto _ : state) {
    Saved made;
    const Json::Object& members = json.Members();
    int* const numbers[] = {&made.id,  &made.level,  &made.coins, &made.energy, &made.stars,
                            &made.day, &made.streak, &made.order, &made.chest,  &made.pass};
    bool* const flags[] = {&made.music, &made.sounds, &made.guided};
    std::string* const texts[] = {&made.name, &made.town, &made.language, &made.item, &made.note};
    size_t next = 0;
    for (int* number : numbers) *number = members[next++].value.ToInt();
    made.volume = static_cast<float>(members[next++].value.ToDouble());
    made.zoom = static_cast<float>(members[next++].value.ToDouble());
    for (bool* flag : flags) *flag = members[next++].value.ToBool();
    for (std::string* text : texts) *text = members[next++].value.ToText();
    Json::Object written;
    for (const int* number : numbers) written.push_back({"number", *number});
    written.push_back({"volume", made.volume});
    written.push_back({"zoom", made.zoom});
    for (const bool* flag : flags) written.push_back({"flag", *flag});
    for (const std::string* text : texts) written.push_back({"text", *text});
    benchmark::DoNotOptimize(written);
  }
}
void RecordReadAndWritten(benchmark::State& state) {
  const Json json = WriteRecord(Saved());
  for (auto _ : state) benchmark::DoNotOptimize(WriteRecord(ReadRecord<Saved>(json)));
}
BENCHMARK(FieldsByHand);
BENCHMARK(RecordReadAndWritten);
COMPARE(RecordReadAndWritten, FieldsByHand);

}  // namespace
}  // namespace tansy
