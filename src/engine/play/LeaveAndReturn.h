#pragma once

#include <functional>

namespace tansy {

/// Ends this run and begins another one with the same files, as a player does who closes
/// the game and opens it again that many seconds later. For runs with a simulated clock.
/// `meanwhile` runs while no game does.
void LeaveAndReturn(double secondsAway, const std::function<void()>& meanwhile = nullptr);

}  // namespace tansy
