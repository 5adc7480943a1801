#pragma once

#include <cstdint>
#include <functional>

#include "base/Registered.h"

namespace tansy {

/// An action that a feature registers to run whenever the player reaches a new level. It runs after the
/// rewards for the level were granted, and half a second before the celebration begins and the event
/// `MapEvent_UpdateLevel` is raised.
struct LevelStep {
  int turn = 0;
  std::function<void(int32_t level)> take;
};
using AtNewLevel = Registered<LevelStep>;

}  // namespace tansy
