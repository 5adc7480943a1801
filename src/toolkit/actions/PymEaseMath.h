#pragma once

#include "engine/tween/Ease.h"

namespace tansy::Tamsinkit::Actions {

/// Another name for the class `Easing`. At the times 0 and 1, the results of some of its formulas are
/// slightly off 0 and 1. Unused by this game.
using PymEaseMath = Easing;

}  // namespace tansy::Tamsinkit::Actions
