#pragma once

#include <cstdint>
#include <vector>

#include "base/EnumNames.h"
#include "engine/text/Wording.h"

namespace tansy {

class MergeItemData;

/// What the info bar tells about an item of the open board, and what it offers to do with it.
/// The board's screen shows it.
struct InfoBarContent {
  enum class Action { Unlock, OpenBox, ClearCD, DoubleEnergy, Sell, Delete };

  Wording name;
  /// Stands on the pill beside the name: its level, what holds it, or how long it rests or stays.
  Wording state;
  Wording advice;
  /// How long it will take to open; empty when it can't be started now.
  Wording openTime;
  std::vector<Action> actions;
  /// Of the action that costs gems or brings coins. There is one at most.
  int32_t price = 0;

  /// The item has a definition.
  static InfoBarContent Of(const MergeItemData& item);
};
ENUM_NAMES(InfoBarContent::Action, Unlock, OpenBox, ClearCD, DoubleEnergy, Sell, Delete)

}  // namespace tansy
