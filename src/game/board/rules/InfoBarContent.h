#pragma once

#include <cstdint>
#include <vector>

#include "base/EnumNames.h"
#include "engine/text/Wording.h"

namespace tansy {

class MergeItemData;

/// What the info bar below the board shows about the selected item, and the actions for which it shows
/// buttons.
struct InfoBarContent {
  enum class Action { Unlock, OpenBox, ClearCD, DoubleEnergy, Sell, Delete };

  /// The item's name, followed by its description or by what the player can do about its present state.
  Wording text;
  /// The short text on the item's picture: its position in its chain, the time until its cooldown ends, or
  /// the time until it disappears. Empty while `openTime` is shown in its place.
  Wording state;
  /// The time that the selected box will take to open; empty if the item isn't a closed box or can't be
  /// opened now.
  Wording openTime;
  std::vector<Action> actions;
  /// The number on the button of the offered action: its price in gems, or, for a sale, the coins that the
  /// player gets. At most one of the offered actions has such a number.
  int32_t price = 0;

  /// Returns what the info bar shows about `item`, whose `Definition` must not be null.
  static InfoBarContent Of(const MergeItemData& item);
};
ENUM_NAMES(InfoBarContent::Action, Unlock, OpenBox, ClearCD, DoubleEnergy, Sell, Delete)

}  // namespace tansy
