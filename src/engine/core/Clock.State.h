#pragma once

#include "base/RunState.h"
#include "engine/core/Clock.h"

namespace tansy {

/// The times that Clock returns. The engine advances them once per frame.
struct Clock::State {
  float dt = 0;
  float unscaledDt = 0;
  double time = 0;
  double unscaledTime = 0;
  int64_t frame = 0;
  float timeScale = 1;
  double simulatedReal = 0;
  double bootAtStart = 0;
  TimeSpan deviceShift;

  void Begin();
  void Advance(float seconds);
};

}  // namespace tansy
