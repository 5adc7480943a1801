#pragma once

#include "engine/core/Component.h"

namespace tansy {

/// The way from the board to the goals of the day.
class UI_NewDailyTask : public Component {};

}  // namespace tansy
