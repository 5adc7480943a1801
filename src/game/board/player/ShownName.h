#pragma once

#include "engine/text/Wording.h"

namespace tansy {

/// Returns the player's name for signs and panels, or "Your name" if they haven't chosen one.
Wording ShownPlayerName();

}  // namespace tansy
