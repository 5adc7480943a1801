#pragma once

#include "engine/tween/Ease.h"

namespace tansy::Tamsinkit::Actions {

/// The easing curves as actions apply them: plain formulas, of which some end a
/// hair beside 0 or 1. The game's effects are tuned to that.
using PymEaseMath = Easing;

}  // namespace tansy::Tamsinkit::Actions
