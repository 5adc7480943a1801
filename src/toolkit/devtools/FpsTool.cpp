/*
 * Keeps recent frame rates as whole numbers in a ring buffer and derives the three public figures
 * from it in each measured frame.
 */
#include "toolkit/devtools/FpsTool.h"

#include <algorithm>
#include <numeric>

#include "base/Format.h"
#include "base/Numbers.h"
#include "engine/core/Clock.h"

namespace tansy {

COMPONENT(FpsTool)
MEMBERS_OF(FpsTool, frameRange, disPlayLabel)

const std::array<std::string, 100> FpsTool::stringsFrom00To99 = [] {
  std::array<std::string, 100> texts;
  for (size_t i = 0; i < texts.size(); ++i) texts[i] = Format("{0:00}", i);
  return texts;
}();

void FpsTool::OnFrame() {
  const float seconds = Clock::UnscaledDt();
  if (seconds <= 0) return;
  // The range is used as a size and a divisor, so it must be at least 1. Changing it empties the
  // buffer, and `LowestFPS` then stays 0 until all places are filled.
  frameRange = std::max(frameRange, 1);
  if (fpsBuffer.size() != static_cast<size_t>(frameRange)) {
    fpsBuffer.assign(static_cast<size_t>(frameRange), 0);
    fpsBufferIndex = 0;
  }
  fpsBuffer[static_cast<size_t>(fpsBufferIndex)] = Truncate(1 / double{seconds});
  fpsBufferIndex = (fpsBufferIndex + 1) % frameRange;

  HighestFPS = *std::max_element(fpsBuffer.begin(), fpsBuffer.end());
  LowestFPS = *std::min_element(fpsBuffer.begin(), fpsBuffer.end());
  AverageFPS =
      static_cast<int32_t>(std::accumulate(fpsBuffer.begin(), fpsBuffer.end(), int64_t{0}) / frameRange);
  // The table ends at 99, so an average of 144 is shown as 99.
  if (disPlayLabel)
    disPlayLabel->SetText(stringsFrom00To99[static_cast<size_t>(std::clamp(AverageFPS, 0, 99))]);
}

}  // namespace tansy
