#pragma once

#include "engine/tween/Ease.h"

namespace tansy::Tamsinkit::Actions {

/// Another name for the class `Easing`. Unused by this game.
using PymEaseMath = Easing;

}  // namespace tansy::Tamsinkit::Actions
