#pragma once

#include <cstdint>

#include "base/EnumNames.h"

namespace tansy {

/// The kinds of orders. `TaskCoins` orders pay coins, and `Items` orders pay items for the board.
/// `LevelFixed` orders come from the table "order", each when its condition in the table is met. `levelUp` is
/// a placeholder for when no orders are left: it tells the player that the next level brings new orders.
/// `frenzy` is the special order of the daily order rush.
enum class TaskOrderType : int32_t { TaskCoins, Items, LevelFixed, levelUp, frenzy };
ENUM_NAMES(TaskOrderType, TaskCoins, Items, LevelFixed, levelUp, frenzy)

}  // namespace tansy
