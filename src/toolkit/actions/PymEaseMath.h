#pragma once

#include "engine/tween/Ease.h"

namespace tansy::Tamsinkit::Actions {

/// The easing curves under the name that actions use for them. Plain formulas,
/// some of which end slightly off 0 or 1. Unused by this game.
using PymEaseMath = Easing;

}  // namespace tansy::Tamsinkit::Actions
