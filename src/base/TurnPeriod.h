#pragma once

#include <algorithm>
#include <utility>
#include <vector>

namespace tansy {

/// Ends the player's current period, such as a day or a month, and starts the one that the clock shows.
/// `present` is the current period, and `left` is the list of ended ones. `isNow` returns whether the clock
/// shows a time in a period. If it does for an ended period, the clock was set back, and that period
/// continues. Otherwise, `next` begins. So a wrong clock neither costs the player a period nor grants one
/// twice.
template <class Period, class IsNow>
void TurnPeriod(Period& present, std::vector<Period>& left, Period next, const IsNow& isNow) {
  // The number of ended periods to keep. They are only needed if the clock is set back.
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
