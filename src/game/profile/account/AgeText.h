#pragma once

#include "base/DateTime.h"
#include "engine/text/Wording.h"

namespace tansy {

/// How long ago something was saved, in whole days, hours or minutes: "3 h ago". One minute at least.
Wording AgeText(TimeSpan age);

}  // namespace tansy
