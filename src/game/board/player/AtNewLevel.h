#pragma once

#include <cstdint>
#include <functional>

#include "base/Registered.h"

namespace tansy {

/// What a feature does at the moment when the player reaches a level. The rewards have been granted by then.
/// The event `MapEvent_UpdateLevel`, with which the celebration begins, follows half a second later.
struct LevelStep {
  int turn = 0;
  std::function<void(int32_t level)> take;
};
using AtNewLevel = Registered<LevelStep>;

}  // namespace tansy
