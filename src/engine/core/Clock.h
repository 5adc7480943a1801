#pragma once

#include <cstdint>

#include "base/DateTime.h"

namespace tansy {

/// The clocks of the game session, from Engine::Start to Engine::Quit. Simulated clocks advance only by the
/// seconds passed to Engine::Step, so that a test can play hours in seconds.
class Clock {
 public:
  /// Returns the seconds since the last frame, multiplied by the time scale.
  static float Dt();
  /// Returns the seconds since the last frame, whatever the time scale.
  static float UnscaledDt();
  /// Seconds of game time between two calls of OnFixedStep.
  static constexpr float FixedDt = 0.02f;

  /// Returns the seconds since the start of the session, multiplied by the time scale. Stops while the engine
  /// is paused.
  static double Time();
  /// Returns the seconds since the start of the session, whatever the time scale. Stops while the engine is
  /// paused.
  static double UnscaledTime();
  /// Returns the seconds since the start of the session. Ignores the time scale and changes to the device's
  /// clock, and continues while the engine is paused or the machine sleeps.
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
