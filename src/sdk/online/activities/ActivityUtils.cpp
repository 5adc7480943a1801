/*
 * Finds the repetition of a configured time window that contains a given time, by moving the
 * window forward in steps of `cycle` days. The short overload passes the start as the announcement
 * too, so both share one search.
 */
#include "sdk/online/activities/ActivityUtils.h"

#include <algorithm>

namespace tansy {

namespace {

constexpr int MostWindows = 10'000;
/// The largest number of days between a time window and its repetition. Larger numbers could overflow. Any
/// date plus this many days is already `DateTime::Max`.
constexpr int64_t MostDays = 3'700'000;

}  // namespace

bool ActivityUtils::TryCalculateActivityDate(const DateTime& current, const DateTime& configStart,
                                             const DateTime& configEnd, int32_t cycle, DateTime& startNow,
                                             DateTime& endNow) {
  DateTime noticeNow;
  return TryCalculateActivityDate(current, configStart, configStart, configEnd, cycle, noticeNow, startNow,
                                  endNow);
}

bool ActivityUtils::TryCalculateActivityDate(const DateTime& current, const DateTime& configNotice,
                                             const DateTime& configStart, const DateTime& configEnd,
                                             int32_t cycle, DateTime& noticeNow, DateTime& startNow,
                                             DateTime& endNow) {
  noticeNow = startNow = endNow = DateTime::Min;
  if (configStart >= configEnd || configNotice > configStart) return false;
  for (int window = 0; window < MostWindows; ++window) {
    // The product is taken in 64 bits and capped before it becomes ticks. With a cycle of
    // 2'000'000'000 days, the first repetition is shifted by 3'700'000 days instead.
    const TimeSpan shift(TimeSpan::TicksPerDay * std::min(int64_t{cycle} * window, MostDays));
    // Later windows only begin later, so the search can stop here. With a window from day 0 to day
    // 3 and a cycle of 7, day 5 is past window 0 but before window 1, which begins on day 7.
    if (current <= configNotice + shift) return false;
    if (current < configEnd + shift) {
      noticeNow = configNotice + shift;
      startNow = configStart + shift;
      endNow = configEnd + shift;
      return true;
    }
    // A cycle of 0 would test the same window again and again, and a negative one would move it
    // backwards.
    if (cycle < 1) return false;
  }
  return false;
}

}  // namespace tansy
