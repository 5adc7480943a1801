#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "base/Registered.h"
#include "engine/assets/Texts.h"

namespace tansy {

/// A feature that needs items from the boards, such as the story's tasks or an event. Items that a feature
/// needs get a mark on the board.
struct Wisher {
  int turn = 0;
  /// Name of the mark that is shown on items which this feature needs, such as `Consts::ItemState_Task`.
  /// `MergeItem::RefreshTaskCheckIcon` has to know the name.
  std::string mark = {};
  /// Returns how many of the item `thing` the feature still needs from the board `board`.
  std::function<int32_t(const std::string& thing, const std::string& board)> needs;
  /// Returns a text that tells the player what the item is needed for. May be nullptr.
  std::function<Wording(const std::string& thing)> purpose = nullptr;

  /// Returns the template name of the mark for an item that a feature needs from the board; empty if no
  /// feature needs it. If several do, returns the mark of the first one.
  static std::string MarkOf(const std::string& thing, const std::string& board);
  /// Returns a text that tells the player what the item is needed for. If several features have such a text,
  /// returns the first one; if none has, returns an empty text.
  static Wording PurposeOf(const std::string& thing);
};
using AddWisher = Registered<Wisher>;

}  // namespace tansy
