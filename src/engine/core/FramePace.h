#pragma once

#include <functional>

namespace tansy {

/// Decides when each picture of the window comes, so that the same number comes every
/// second. Where the program waits for the screen, a picture stays for a whole number of
/// refreshes, the one that fits its time best; otherwise the clock alone decides. Lost
/// time is not made up for by quicker pictures.
///
///     engine.Step(pace.Next(60, 144));
///     pace.Wait();
///     window.Show();
class FramePace {
 public:
  /// Seconds from any start on, and a sleep until one of them.
  struct Clock {
    std::function<double()> now;
    std::function<void(double time)> sleepUntil;
  };
  explicit FramePace(Clock clock) : clock_(std::move(clock)) {}

  /// Called when the last picture was shown: plans the next one, and returns the seconds
  /// between the two. `refreshRate` is that of a screen that takes pictures only when it
  /// refreshes, and holds the program until then; else 0.
  float Next(int picturesPerSecond, int refreshRate);
  /// Until it is time to show the picture.
  void Wait() { clock_.sleepUntil(handOver_); }
  /// Seconds until another picture would be due after the planned one. A caller that rests so long leaves it
  /// out.
  double UntilNext(int picturesPerSecond) const { return planned_ + 1.0 / picturesPerSecond - clock_.now(); }

 private:
  Clock clock_;
  /// When the next picture shall be seen, and when to show it for that.
  double planned_ = 0;
  double handOver_ = 0;
  /// When it would be seen if the screen could refresh at any time.
  double due_ = 0;
};

}  // namespace tansy
