#pragma once

#include <cstdint>

#include "base/DateTime.h"

namespace tansy {

/// The clocks of the current run. In a simulated run they advance only by
/// the seconds passed to Engine::Step, so that hours of play take seconds.
class Clock {
 public:
  /// `Dt` and `UnscaledDt` return the seconds since the last frame, with and
  /// without the time scale. `FixedDt` is the length of a fixed step in seconds.
  static float Dt();
  static float UnscaledDt();
  static constexpr float FixedDt = 0.02f;

  /// Return the seconds since the start of the run, with and without
  /// the time scale. Both stop while the engine is paused.
  static double Time();
  static double UnscaledTime();
  /// Returns the seconds since the start of the run. Ignores the time scale and changes to
  /// the device's clock, and continues while the engine is paused or the machine sleeps.
  static double RealTime();

  static int64_t Frame();
  static void SetTimeScale(float scale);

  /// Returns the time of the device's clock, which the player may change at any time.
  static DateTime UtcNow();
  static DateTime Now() { return UtcNow().ToLocal(); }

  /// Shifts `UtcNow` and `Now`, but none of the other clocks. For tests.
  static void ShiftDevice(TimeSpan by);

 private:
  friend class Engine;
  struct State;
  static State& Get();
};

}  // namespace tansy
