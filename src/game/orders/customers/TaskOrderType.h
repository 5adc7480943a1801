#pragma once

#include <cstdint>

#include "base/EnumNames.h"

namespace tansy {

/// What an order pays, or why it exists.
enum class TaskOrderType : int32_t { TaskCoins, Items, LevelFixed, levelUp, frenzy };
ENUM_NAMES(TaskOrderType, TaskCoins, Items, LevelFixed, levelUp, frenzy)

}  // namespace tansy
