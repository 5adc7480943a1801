#pragma once

#include "engine/tween/Ease.h"

namespace tansy::Tamsinkit::Actions {

/// The easing curves, under the name that the easing actions use. Some of them start or end slightly off 0
/// and 1. Unused by this game.
using PymEaseMath = Easing;

}  // namespace tansy::Tamsinkit::Actions
