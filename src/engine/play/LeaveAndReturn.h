#pragma once

#include <functional>

namespace tansy {

/// Ends this run and starts another one with the same files, as if the player had closed the game and opened
/// it again `secondsAway` later. For runs with a simulated clock. `meanwhile` is called while no game runs.
void LeaveAndReturn(double secondsAway, const std::function<void()>& meanwhile = nullptr);

}  // namespace tansy
