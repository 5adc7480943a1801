#pragma once

#include <functional>

namespace tansy {

/// Paces the frames of the window, so that every second shows the same number of them. If showing a
/// frame blocks until the screen refreshes, each frame stays for the whole number of refreshes that fits
/// best. Otherwise only the clock counts. Time lost to a slow frame is not made up for by shorter ones.
///
///     Engine::Step(pace.Next(60, 144));
///     pace.Wait();
///     window.Show();
class FramePace {
 public:
  /// The source of time. `now` returns seconds from an arbitrary
  /// start; `sleepUntil` blocks until `now` reaches `time`.
  struct Clock {
    std::function<double()> now;
    std::function<void(double time)> sleepUntil;
  };
  explicit FramePace(Clock clock) : clock_(std::move(clock)) {}

  /// Plans the next frame and returns the seconds between the last frame and this one.
  /// Must be called right after the last frame was shown. `refreshRate` is the rate of
  /// the screen if showing a frame blocks until the next refresh, otherwise 0.
  float Next(int picturesPerSecond, int refreshRate);
  /// Blocks until it is time to show the planned frame.
  void Wait() { clock_.sleepUntil(handOver_); }
  /// Returns the seconds until the frame after the planned one is due. Sleeping for this long skips that
  /// frame.
  double UntilNext(int picturesPerSecond) const { return planned_ + 1.0 / picturesPerSecond - clock_.now(); }

 private:
  Clock clock_;
  /// The time at which the planned frame should appear on the screen.
  double planned_ = 0;
  /// The time at which to show the planned frame, so that it appears at `planned_`.
  double handOver_ = 0;
  /// The time at which the planned frame would appear if the screen could refresh at any moment.
  double due_ = 0;
};

}  // namespace tansy
