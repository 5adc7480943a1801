#pragma once

namespace tansy {

/// Ends this run and begins another one with the same files, as a player does who closes
/// the game and opens it again that many seconds later. For runs with a simulated clock.
void LeaveAndReturn(double secondsAway);

}  // namespace tansy
