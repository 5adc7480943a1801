// Measures how long `ConfigService` takes to start with two documents of five megabytes, compared with
// parsing one of them with `CustomJSON`. Also measures how long it takes to save a number 100,000 times.

#include <chrono>
#include <filesystem>

#include "Compare.h"
#include "engine/core/Engine.h"
#include "engine/files/Files.h"
#include "sdk/foundation/bridge/KestrelSdk.h"
#include "sdk/foundation/core/ConfigService.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "sdk/foundation/util/SceneAttachment.h"
#include "toolkit/json/CustomJSON.h"

namespace tansy::Osprey {
namespace {

using SaveData::SaveUtils;

// Whole tables are added until the text reaches 5,000,000 characters, so the result is slightly
// longer than that. Each table starts with an empty object, which lets every row begin with a
// comma.
std::string Document(int version) {
  std::string made = R"({"version":)" + std::to_string(version) + R"(,"remoteUrl":"")";
  for (int table = 0; made.size() < 5'000'000; ++table) {
    made += ",\"Table" + std::to_string(table) + "\":[{}";
    for (int row = 0; row < 500; ++row) {
      const std::string number = std::to_string(row);
      made += R"(,{"id":")" + number + R"(","template":"Item_Flower_)" + number + R"(","level":")" +
              std::to_string(row % 12) + R"(","rewards":"Coins,)" + number +
              R"(;Energy,5","UnlockConditionText":"Level )" + number + R"( or more"})";
    }
    made += ']';
  }
  return made + "}";
}

/// The engine with a shipped configuration document and a newer one that was saved. The start reads both.
class Run {
 public:
  // The shipped document must be on disk before the engine starts, while the saved one can only be
  // written once the engine runs. The saved document therefore counts from the next start, which
  // `Again` makes.
  Run() {
    Files::MakeFolder(folder_ + "/content/Resources");
    Files::Write(folder_ + "/content/Resources/net_config.json", Document(1));
    Begin();
    SaveUtils::SetString("net_config_2", Document(2));
    SaveUtils::SetLong("net_config_lastversion", 2);
  }
  ~Run() {
    Engine::Quit();
    Files::Delete(folder_);
  }
  void Again() {
    Engine::Quit();
    Begin();
  }

 private:
  void Begin() {
    Engine::Start({.contentFolder = folder_ + "/content", .persistentFolder = folder_ + "/kept"});
    SceneAttachment::AttachRoutine(KestrelSdk::Instance().InitAsync());
    Engine::Step(0.1f);
  }
  // The clock count gives each run its own folder. Initialized before the constructor's body,
  // which already needs the path.
  const std::string folder_ = std::filesystem::temp_directory_path().string() + "/tansy-bench-" +
                              std::to_string(std::chrono::steady_clock::now().time_since_epoch().count());
};

// The text is made before the loop, so only the parsing is timed.
void ReadDocumentOnce(benchmark::State& state) {
  const std::string text = Document(1);
  for (auto _ : state) benchmark::DoNotOptimize(CustomJSON::Deserialize(text, true));
}

void StartWithTwoDocuments(benchmark::State& state) {
  Run run;
  for (auto _ : state) {
    // The restart is kept out of the measured time, which leaves only `Initialize`.
    state.PauseTiming();
    run.Again();
    state.ResumeTiming();
    // The promise is checked right after the call, with no engine step between. A start that is
    // still pending counts as an error, and a run with an error gets no ratio.
    if (Config::ConfigService::Initialize()->State() != Promises::Statuses::Resolved)
      state.SkipWithError("no document");
  }
}

// One iteration is the whole batch of 100,000 saves, so the reported time is for the batch. The
// number changes with every call, so no save repeats the value before it.
void SaveOneKey100000Times(benchmark::State& state) {
  Run run;
  for (auto _ : state)
    for (int i = 0; i < 100'000; ++i) SaveUtils::SetInt("PlayerData_Coins", i);
}

BENCHMARK(ReadDocumentOnce)->Unit(benchmark::kMillisecond);
BENCHMARK(StartWithTwoDocuments)->Unit(benchmark::kMillisecond);
BENCHMARK(SaveOneKey100000Times)->Unit(benchmark::kMillisecond);
// The divisor is the time to parse one document, so a ratio of 2 means that starting takes as long
// as parsing two.
COMPARE(StartWithTwoDocuments, ReadDocumentOnce);

}  // namespace
}  // namespace tansy::Osprey
