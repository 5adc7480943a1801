#pragma once

#include "base/DateTime.h"
#include "engine/text/Wording.h"

namespace tansy {

/// Returns a text that says how long ago a save was made, such as "3 h ago". The age is rounded down to whole
/// days, hours or minutes. An age below one minute is shown as one minute.
Wording AgeText(TimeSpan age);

}  // namespace tansy
