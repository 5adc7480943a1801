#pragma once

#include <cstdint>

#include "base/EnumNames.h"

namespace tansy {

/// What an order pays, or why it is there.
enum class TaskOrderType : int32_t { TaskCoins, Items, LevelFixed, levelUp, frenzy };
ENUM_NAMES(TaskOrderType, TaskCoins, Items, LevelFixed, levelUp, frenzy)

}  // namespace tansy
