#pragma once

#include <algorithm>
#include <utility>
#include <vector>

namespace tansy {

/// Ends the player's current period, such as a day or a month, and starts the one that the clock shows. Must
/// only be called when `present`, the current period, is over. `left` is the list of ended periods. `isNow`
/// returns whether the clock shows a time in the given period. If that is true for an ended period, the
/// clock has been changed, and that period continues with the player's progress. Otherwise, `next` begins. So
/// a wrong clock neither costs the player a period nor grants one twice.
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
