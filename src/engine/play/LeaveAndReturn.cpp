#include "engine/play/LeaveAndReturn.h"

#include <cmath>

#include "base/Random.h"
#include "engine/core/Clock.h"
#include "engine/core/Engine.h"

namespace tansy {

void LeaveAndReturn(double secondsAway, const std::function<void()>& meanwhile) {
  EngineOptions next = Engine::Options();
  // Up to whole seconds: no time of the last run lies ahead of the new one.
  const double now = static_cast<double>(Clock::UtcNow().UnixMilliseconds()) / 1000;
  next.startSecond = static_cast<int64_t>(std::ceil(now + secondsAway));
  // The same draws once more would name new things like those that were saved.
  next.seed = Random::Bits() | 1;
  Engine::Quit();
  if (meanwhile) meanwhile();
  Engine::Start(next);
}

}  // namespace tansy
