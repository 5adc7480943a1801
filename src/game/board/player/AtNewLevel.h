#pragma once

#include <cstdint>
#include <functional>

#include "base/Registered.h"

namespace tansy {

/// What a feature does at the very moment in which the player reaches a level. His rewards are there
/// already; `MapEvent_UpdateLevel`, with which the feast begins, comes half a second later.
struct LevelStep {
  int turn = 0;
  std::function<void(int32_t level)> take;
};
using AtNewLevel = Registered<LevelStep>;

}  // namespace tansy
