#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "base/Registered.h"
#include "engine/assets/Texts.h"

namespace tansy {

/// A feature that needs items from the boards, such as the story's tasks or an event.
struct Wisher {
  int turn = 0;
  /// Template of the mark on items that the feature needs.
  std::string mark = {};
  /// Returns the number of these items that the feature needs from the board.
  std::function<int32_t(const std::string& thing, const std::string& board)> needs;
  /// Returns a text that tells the player what the item is needed for. May be nullptr.
  std::function<Wording(const std::string& thing)> purpose = nullptr;

  /// Returns the mark of the first feature that needs the item from the board; empty if there is none.
  static std::string MarkOf(const std::string& thing, const std::string& board);
  /// Returns the number of these items that all features together need from the board.
  static int32_t AllNeeds(const std::string& thing, const std::string& board);
  /// Returns the text that tells the player what the item is needed for, from the first feature that has one.
  static Wording PurposeOf(const std::string& thing);
};
using AddWisher = Registered<Wisher>;

}  // namespace tansy
