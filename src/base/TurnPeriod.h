#pragma once

#include <algorithm>
#include <utility>
#include <vector>

namespace tansy {

/// Ends `present`, the player's current period, such as a day or a month. Call it only if `isNow(present)` is
/// false. `left` contains the earlier periods. If `isNow` is true for one of them, the clock was changed, and
/// that period continues with the player's progress. Otherwise, `next` begins.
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
