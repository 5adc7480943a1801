#pragma once

#include "engine/text/Wording.h"

namespace tansy {

/// The player's name for signs and panels: "Your name" until the player chooses one.
Wording ShownPlayerName();

}  // namespace tansy
