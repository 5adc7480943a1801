#pragma once

#include <functional>

namespace tansy {

/// Decides when the window shows each frame, so that every second has the same number of frames. If showing a
/// frame blocks until the screen refreshes, each frame stays for a whole number of refreshes, which may
/// differ from frame to frame. Otherwise, frames are shown at even intervals. After a slow frame, the next
/// frames are not shortened to catch up.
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

  /// Plans the next frame. Returns the seconds between the last frame and the planned one. Must be called
  /// right after the last frame was shown, or after a sleep of `UntilNext` seconds. `refreshRate` is the
  /// number of screen refreshes per second if showing a frame blocks until the next refresh, otherwise 0.
  float Next(int picturesPerSecond, int refreshRate);
  /// Blocks until it is time to show the planned frame.
  void Wait();
  /// Returns the seconds left until the frame that would follow the planned one. The caller must sleep this
  /// long after showing the planned frame. This skips the following one, which saves energy.
  double UntilNext(int picturesPerSecond) {
    const double left = planned_ + 1.0 / picturesPerSecond - clock_.now();
    isResting_ = left > 0;
    return left;
  }

 private:
  Clock clock_;
  /// The time at which the planned frame should appear on the screen.
  double planned_ = 0;
  /// The time at which `Wait` returns. A frame that is shown right after that appears at `planned_`, or at
  /// once if drawing it has taken too long.
  double handOver_ = 0;
  /// Whether the caller sleeps before it calls `Next`.
  bool isResting_ = true;
  /// The time at which the planned frame would appear if the screen could refresh at any moment.
  double due_ = 0;
};

}  // namespace tansy
