#pragma once

#include <algorithm>
#include <utility>
#include <vector>

namespace tansy {

/// Ends the player's present period, such as a day or a month, and begins the one that it is now. If the
/// clock has come back to a period that the player has left, that one goes on; otherwise `next` begins. So a
/// clock that was wrong for a while neither costs the player anything nor pays for a period twice.
template <class Period, class IsNow>
void TurnPeriod(Period& present, std::vector<Period>& left, Period next, const IsNow& isNow) {
  // A wrong clock passes through fewer before it is right again.
  constexpr size_t MostLeft = 24;
  if (const auto known = std::ranges::find_if(left, isNow); known != left.end()) {
    next = std::move(*known);
    left.erase(known);
  }
  std::swap(present, next);
  if (next.HasBegun()) left.push_back(std::move(next));
  if (left.size() > MostLeft) left.erase(left.begin());
}

}  // namespace tansy
