#pragma once

#include <cstdint>

#include "base/DateTime.h"

namespace tansy {

/// The time of the run. In a simulated run everything advances by what
/// Engine::Step is given, so that hours of play pass in seconds.
class Clock {
 public:
  /// Seconds since the last frame: scaled, real, and the fixed step's length.
  static float Dt();
  static float UnscaledDt();
  static constexpr float FixedDt = 0.02f;

  /// Seconds since the start of the run.
  static double Time();
  static double UnscaledTime();
  /// Ignores the time scale and changes of the device's clock, and runs on while
  /// the machine sleeps.
  static double RealTime();

  static int64_t Frame();
  static void SetTimeScale(float scale);

  /// The device's clock, which its owner may change at any time.
  static DateTime UtcNow();
  static DateTime Now() { return UtcNow().ToLocal(); }

  /// Shifts the device's clock alone. For tests.
  static void ShiftDevice(TimeSpan by);

 private:
  friend class Engine;
  struct State;
  static State& Get();
};

}  // namespace tansy
