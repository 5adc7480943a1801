// Measures the game's own JSON reader and writer and compares them with two libraries. The text has five
// megabytes of rows like those of the configuration tables.

#include <malloc.h>
#include <nlohmann/json.hpp>
#include <rapidjson/document.h>
#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>

#include "Compare.h"
#include "toolkit/json/CustomJSON.h"

namespace tansy {
namespace {

// The text is built by the first call and then shared, so every benchmark works on the same
// characters.
const std::string& Tables() {
  static const std::string text = [] {
    std::string made = R"({"version":12,"tables":{)";
    for (int table = 0; made.size() < 5'000'000; ++table) {
      if (table) made += ',';
      made += "\"MergeObjectConfig" + std::to_string(table) + "\":[";
      for (int row = 0; row < 2000; ++row) {
        if (row) made += ',';
        const std::string number = std::to_string(row);
        // Row 13 has the level "1" (13 % 12), the output "Item_Flower_14", the weight 13 and the
        // price 13.5. The rows thus mix strings, integers, fractions and booleans.
        made += R"({"id":")" + number + R"(","template":"Item_Flower_)" + number + R"(","level":")" +
                std::to_string(row % 12) + R"(","output":"Item_Flower_)" + std::to_string(row + 1) +
                R"(","rewards":"Coins,)" + number + R"(;Energy,5","weight":)" + number + R"(,"price":)" +
                number + R"(.5,"canSell":true,"UnlockConditionText":"Level )" + number + R"( or more"})";
      }
      made += ']';
    }
    return made + "}}";
  }();
  return text;
}

// `uordblks` counts the blocks in use inside malloc's arenas, and `hblkhd` the bytes in blocks
// that were mapped separately. Large allocations are usually mapped, so the first number alone
// would miss them.
size_t BytesInUse() { return mallinfo2().uordblks + mallinfo2().hblkhd; }

template <class Read>
void Measure(benchmark::State& state, const Read& read) {
  const size_t before = BytesInUse();
  {
    const auto document = read();
    state.counters["MB"] = static_cast<double>(BytesInUse() - before) / 1e6;
  }
  // The temporary document is destroyed within each iteration, so the time covers freeing it as
  // well as reading it.
  for (auto _ : state) benchmark::DoNotOptimize(read());
  // Throughput is based on the length of the JSON text, not on the size of the document in memory.
  state.SetBytesProcessed(static_cast<int64_t>(state.iterations() * Tables().size()));
}

void ReadOwn(benchmark::State& state) {
  Measure(state, [] { return CustomJSON::Deserialize(Tables(), true); });
}
void ReadNlohmann(benchmark::State& state) {
  Measure(state, [] { return nlohmann::ordered_json::parse(Tables()); });
}
void ReadRapid(benchmark::State& state) {
  Measure(state, [] {
    auto document = std::make_unique<rapidjson::Document>();
    // `Parse` copies the strings it needs and leaves its input unchanged. Parsing in place would
    // spoil the shared text for later reads.
    document->Parse(Tables().data(), Tables().size());
    return document;
  });
}

// The document is parsed once before the loop, so only the writing is timed. The other two write
// benchmarks do the same.
void WriteOwn(benchmark::State& state) {
  const CustomJSONObject document = CustomJSON::Deserialize(Tables(), true);
  for (auto _ : state) benchmark::DoNotOptimize(CustomJSON::Serialize(document, true));
}
void WriteNlohmann(benchmark::State& state) {
  const nlohmann::ordered_json document = nlohmann::ordered_json::parse(Tables());
  for (auto _ : state) benchmark::DoNotOptimize(document.dump());
}
void WriteRapid(benchmark::State& state) {
  rapidjson::Document document;
  document.Parse(Tables().data(), Tables().size());
  for (auto _ : state) {
    // A new buffer in each iteration makes the time include its growth. A reused one would keep
    // its capacity and its earlier text.
    rapidjson::StringBuffer buffer;
    rapidjson::Writer<rapidjson::StringBuffer> writer(buffer);
    document.Accept(writer);
    benchmark::DoNotOptimize(buffer.GetString());
  }
}

BENCHMARK(ReadOwn)->Unit(benchmark::kMillisecond);
BENCHMARK(ReadNlohmann)->Unit(benchmark::kMillisecond);
BENCHMARK(ReadRapid)->Unit(benchmark::kMillisecond);
BENCHMARK(WriteOwn)->Unit(benchmark::kMillisecond);
BENCHMARK(WriteNlohmann)->Unit(benchmark::kMillisecond);
BENCHMARK(WriteRapid)->Unit(benchmark::kMillisecond);
// The first name is divided by the second: 2.00 means that the game's own code took twice as long
// as the library, and a value below 1 that it was faster.
COMPARE(ReadOwn, ReadNlohmann);
COMPARE(ReadOwn, ReadRapid);
COMPARE(WriteOwn, WriteNlohmann);
COMPARE(WriteOwn, WriteRapid);

}  // namespace
}  // namespace tansy
