#include "engine/core/FramePace.h"

#include <algorithm>
#include <cmath>

namespace tansy {

float FramePace::Next(int picturesPerSecond, int refreshRate) {
  const double interval = 1.0 / std::max(1, picturesPerSecond);
  const bool hasScreen = refreshRate > 0;
  const double refresh = hasScreen ? 1.0 / refreshRate : interval;
  // Find out when the last frame appeared. The call that shows a frame normally blocks until the screen
  // refreshes, so the frame appeared just now. If that call returned too early, because nothing new was shown
  // or the driver does not wait, assume that the frame appeared at its planned time, or when it was handed
  // over if that was later. Without a screen to wait for, copying the frame to the window may take long.
  const double now = clock_.now();
  const bool isNow = hasScreen ? now > planned_ - refresh / 4 : isResting_;
  const double shown = isNow ? now : std::max(planned_, handOver_);
  isResting_ = false;

  const double refreshes = interval / refresh;
  const double whole = std::max(1.0, std::round(refreshes));
  // If a frame lasts almost exactly a whole number of refreshes, count refreshes instead of seconds: screens
  // rarely refresh at exactly their nominal rate.
  due_ = std::abs(refreshes - whole) < 0.05
             ? shown + whole * refresh
             : std::max(due_ + interval, shown + (std::floor(refreshes) - 0.5) * refresh);
  const double last = planned_ > 0 ? planned_ : shown;
  planned_ = shown + std::max(1.0, std::round((due_ - shown) / refresh)) * refresh;
  // Hand the frame to the driver right after the screen refresh that precedes the planned time. The driver
  // then has almost a whole refresh interval to present the frame.
  handOver_ = hasScreen ? planned_ - 0.9 * refresh : planned_;
  return static_cast<float>(planned_ - last);
}

void FramePace::Wait() {
  handOver_ = std::max(handOver_, clock_.now());
  clock_.sleepUntil(handOver_);
}

}  // namespace tansy
