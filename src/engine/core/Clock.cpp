/*
 * Keeps the session's times in one state, which Engine::Start initializes and Engine::Step
 * advances once per frame. Frame times are only read from it, so they stay the same within a
 * frame. Real and device time ask the system at each call, unless the run is simulated.
 */
#include "engine/core/Clock.h"

#include <ctime>

#include "engine/core/Clock.State.h"
#include "engine/core/Engine.h"

namespace tansy {

namespace {

/// Returns the seconds since the machine was booted, including the time that it slept.
double BootSeconds() {
  timespec now{};
  clock_gettime(CLOCK_BOOTTIME, &now);
  return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) * 1e-9;
}

}  // namespace

Clock::State& Clock::Get() {
  static RunState<State> state;
  return *state;
}

void Clock::State::Begin() { bootAtStart = BootSeconds(); }

void Clock::State::Advance(float seconds) {
  ++frame;
  unscaledDt = seconds;
  dt = seconds * timeScale;
  // At a scale of 0.5, a step of 0.02 s adds 0.01 s here, but 0.02 s to the two sums below.
  time += dt;
  unscaledTime += seconds;
  simulatedReal += seconds;
}

float Clock::Dt() { return Get().dt; }
float Clock::UnscaledDt() { return Get().unscaledDt; }
double Clock::Time() { return Get().time; }
double Clock::UnscaledTime() { return Get().unscaledTime; }
int64_t Clock::Frame() { return Get().frame; }
void Clock::SetTimeScale(float scale) { Get().timeScale = scale; }

double Clock::RealTime() {
  return Engine::Options().simulated ? Get().simulatedReal : BootSeconds() - Get().bootAtStart;
}

DateTime Clock::UtcNow() {
  const State& state = Get();
  if (Engine::Options().simulated)
    return DateTime::FromUnixSeconds(Engine::Options().startSecond).AddSeconds(state.simulatedReal) +
           state.deviceShift;
  timespec now{};
  clock_gettime(CLOCK_REALTIME, &now);
  // A tick is 100 ns, so 250,000,000 ns become 2,500,000 ticks.
  return DateTime::FromUnixSeconds(now.tv_sec).AddTicks(now.tv_nsec / 100) + state.deviceShift;
}

// Repeated shifts add up.
void Clock::ShiftDevice(TimeSpan by) { Get().deviceShift = Get().deviceShift + by; }

}  // namespace tansy
