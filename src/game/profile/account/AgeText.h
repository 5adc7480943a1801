#pragma once

#include "base/DateTime.h"
#include "engine/text/Wording.h"

namespace tansy {

/// Returns the time since a save as text, in whole days, hours or minutes, such as "3 h ago". The shortest
/// time is one minute.
Wording AgeText(TimeSpan age);

}  // namespace tansy
