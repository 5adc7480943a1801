#pragma once

#include "base/DateTime.h"
#include "engine/text/Wording.h"

namespace tansy {

/// Returns the age of a save as a text in whole days, hours or minutes, such as "3 h ago". The shortest age
/// is one minute.
Wording AgeText(TimeSpan age);

}  // namespace tansy
