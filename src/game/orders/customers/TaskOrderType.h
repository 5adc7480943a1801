#pragma once

#include <cstdint>

#include "base/EnumNames.h"

namespace tansy {

/// The kind of an order. `TaskCoins` pays coins, and `Items` pays tools. `LevelFixed` is an order from the
/// table "order", which comes when its condition in the table is met. `levelUp` is a placeholder for when no
/// orders are left. It tells the player that new orders come at the next level. `frenzy` is the special order
/// of the daily order rush.
enum class TaskOrderType : int32_t { TaskCoins, Items, LevelFixed, levelUp, frenzy };
ENUM_NAMES(TaskOrderType, TaskCoins, Items, LevelFixed, levelUp, frenzy)

}  // namespace tansy
