#pragma once

#include <cstdint>
#include <vector>

#include "base/EnumNames.h"
#include "engine/text/Wording.h"

namespace tansy {

class MergeItemData;

/// What the info bar shows about an item of the open board, and the actions that it offers.
struct InfoBarContent {
  enum class Action { Unlock, OpenBox, ClearCD, DoubleEnergy, Sell, Delete };

  Wording name;
  /// The short text beside the name: the item's level, what blocks it, or the time until its cooldown ends or
  /// it disappears.
  Wording state;
  Wording advice;
  /// How long the box will take to open; empty if the player can't start it now.
  Wording openTime;
  std::vector<Action> actions;
  /// The cost in gems or the yield in coins of the offered action. At most one of the actions has a price.
  int32_t price = 0;

  /// Returns what the info bar shows about the item, which must have a definition.
  static InfoBarContent Of(const MergeItemData& item);
};
ENUM_NAMES(InfoBarContent::Action, Unlock, OpenBox, ClearCD, DoubleEnergy, Sell, Delete)

}  // namespace tansy
