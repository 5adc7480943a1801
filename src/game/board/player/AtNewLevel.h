#pragma once

#include <cstdint>
#include <functional>

#include "base/Registered.h"

namespace tansy {

/// An action that a feature registers for new player levels. Called after the rewards of the level have been
/// granted, half a second before the event `MapEvent_UpdateLevel`, with which the celebration begins.
struct LevelStep {
  int turn = 0;
  std::function<void(int32_t level)> take;
};
using AtNewLevel = Registered<LevelStep>;

}  // namespace tansy
