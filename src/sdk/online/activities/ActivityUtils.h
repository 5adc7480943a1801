#pragma once

#include "base/DateTime.h"

namespace tansy {

/// Calculates the time windows of activities that come back every few days.
class ActivityUtils {
 public:
  /// Finds the window that contains the current time: the configured window, or the same window moved later
  /// by a multiple of `cycle` days. With a cycle below 1, the window never comes back. A window includes
  /// neither its start nor its end. If windows overlap, the first one is used. Returns false if there is no
  /// such window; then the results are `Min`.
  static bool TryCalculateActivityDate(const DateTime& current, const DateTime& configStart,
                                       const DateTime& configEnd, int32_t cycle, DateTime& startNow,
                                       DateTime& endNow);
  /// Finds the current window of an activity that is announced before it starts. The window begins with the
  /// notice.
  static bool TryCalculateActivityDate(const DateTime& current, const DateTime& configNotice,
                                       const DateTime& configStart, const DateTime& configEnd, int32_t cycle,
                                       DateTime& noticeNow, DateTime& startNow, DateTime& endNow);
  /// Returns when the next window is announced, or `DateTime::Max` if there is none.
  static DateTime NextNotice(const DateTime& current, const DateTime& configNotice, int32_t cycle);
};

}  // namespace tansy
