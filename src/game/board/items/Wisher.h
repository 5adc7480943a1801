#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "base/Registered.h"
#include "engine/assets/Texts.h"

namespace tansy {

/// Somebody for whom the player collects things on the boards: the story's tasks, an event.
struct Wisher {
  int turn = 0;
  /// The template that marks a thing which is wanted.
  std::string mark = {};
  /// How many of the thing it waits for on that board.
  std::function<int32_t(const std::string& thing, const std::string& board)> needs;
  /// What it needs the thing for, in words.
  std::function<Wording(const std::string& thing)> purpose = nullptr;

  /// The mark of the first one that waits for the thing there; empty when nobody does.
  static std::string MarkOf(const std::string& thing, const std::string& board);
  /// How many all of them wait for.
  static int32_t AllNeeds(const std::string& thing, const std::string& board);
  /// Of the first that needs it and says so.
  static Wording PurposeOf(const std::string& thing);
};
using AddWisher = Registered<Wisher>;

}  // namespace tansy
