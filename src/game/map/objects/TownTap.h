#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "base/Registered.h"

namespace tansy {

/// What a feature does when the player taps its thing in the town.
struct TownTap {
  std::string thing;
  /// Only while it looks like this.
  int32_t look = 0;
  std::function<void()> tap;
};
using AddTownTap = Registered<TownTap>;

}  // namespace tansy
