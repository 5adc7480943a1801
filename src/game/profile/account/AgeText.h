#pragma once

#include "base/DateTime.h"
#include "engine/text/Wording.h"

namespace tansy {

/// Returns a text that says how long ago a save was made, such as "3 h ago". It uses whole days, hours or
/// minutes, and at least one minute.
Wording AgeText(TimeSpan age);

}  // namespace tansy
