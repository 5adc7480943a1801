/*
 * Asks the registered features in turn about an item and stops at the first useful answer.
 */
#include "game/board/items/Wisher.h"

#include <algorithm>

namespace tansy {

std::string Wisher::MarkOf(const std::string& thing, const std::string& board) {
  const auto& all = AddWisher::All();
  const auto first =
      std::ranges::find_if(all, [&](const Wisher& one) { return one.needs(thing, board) > 0; });
  return first == all.end() ? "" : first->mark;
}

Wording Wisher::PurposeOf(const std::string& thing) {
  // A missing `purpose` counts as an empty text, and the search goes on.
  for (const Wisher& one : AddWisher::All())
    if (Wording words = one.purpose ? one.purpose(thing) : Wording(); !words.empty()) return words;
  return {};
}

}  // namespace tansy
