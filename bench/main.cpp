/*
 * Runs the registered benchmarks and prints how many times as long one takes as another.
 * `Comparison` objects add pairs of names to a shared list, and the reporter keeps one time per
 * function name. The ratios come last because they need both.
 */
#include <cstdio>
#include <map>
#include <string>
#include <utility>
#include <vector>

#include "Compare.h"

namespace tansy {

namespace {

// Built on first use, so a `Comparison` constructed during static initialization finds the list
// ready.
std::vector<std::pair<std::string, std::string>>& Comparisons() {
  static std::vector<std::pair<std::string, std::string>> all;
  return all;
}

class Times final : public benchmark::ConsoleReporter {
 public:
  void ReportRuns(const std::vector<Run>& runs) override {
    ConsoleReporter::ReportRuns(runs);
    for (const Run& run : runs)
      if (!run.error_occurred)
        times_[run.run_name.function_name] =
            run.run_name.time_type.empty() ? run.GetAdjustedCPUTime() : run.GetAdjustedRealTime();
  }
  void PrintRatios() const {
    std::printf("\n%-32s %8s\n", "", "times as long as");
    for (const auto& [measured, bare] : Comparisons())
      if (times_.contains(measured) && times_.contains(bare))
        std::printf("%-32s %8.2f  %s\n", measured.c_str(), times_.at(measured) / times_.at(bare),
                    bare.c_str());
  }

 private:
  // Times are in each run's own unit, so the two benchmarks of a pair must use the same unit.
  std::map<std::string, double> times_;
};

}  // namespace

Comparison::Comparison(const char* measured, const char* bare) { Comparisons().emplace_back(measured, bare); }

}  // namespace tansy

int main(int count, char** words) {
  benchmark::Initialize(&count, words);
  if (benchmark::ReportUnrecognizedArguments(count, words)) return 1;
  tansy::Times times;
  benchmark::RunSpecifiedBenchmarks(&times);
  times.PrintRatios();
}
