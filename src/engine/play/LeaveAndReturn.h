#pragma once

#include <functional>

namespace tansy {

/// Quits the engine and starts it again with the same files, as if the player had closed the game and opened
/// it again `secondsAway` later. Needs a simulated clock. `meanwhile` is called after the quit and before the
/// new start.
void LeaveAndReturn(double secondsAway, const std::function<void()>& meanwhile = nullptr);

}  // namespace tansy
