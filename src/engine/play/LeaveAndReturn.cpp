#include "engine/play/LeaveAndReturn.h"

#include <cmath>

#include "base/Random.h"
#include "engine/core/Clock.h"
#include "engine/core/Engine.h"

namespace tansy {

void LeaveAndReturn(double secondsAway, const std::function<void()>& meanwhile) {
  EngineOptions next = Engine::Options();
  // Round up to whole seconds. Otherwise the simulated clock could go back by a part of a second.
  const double now = static_cast<double>(Clock::UtcNow().UnixMilliseconds()) / 1000;
  next.startSecond = static_cast<int64_t>(std::ceil(now + secondsAway));
  // Use a new seed. With the old one, new objects would get the same random names as the ones that were
  // saved.
  next.seed = Random::Bits() | 1;
  Engine::Quit();
  if (meanwhile) meanwhile();
  Engine::Start(next);
}

}  // namespace tansy
