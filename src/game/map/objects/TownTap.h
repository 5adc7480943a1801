#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "base/Registered.h"

namespace tansy {

/// What happens when the player taps a certain object of the town. A feature registers it with `AddTownTap`,
/// for example to open its panel.
struct TownTap {
  /// The id of the object, as returned by `MapObject::ID`.
  std::string thing;
  /// `tap` is only called while the object shows the look with this index.
  int32_t look = 0;
  std::function<void()> tap;
};
using AddTownTap = Registered<TownTap>;

}  // namespace tansy
