#pragma once

#include "base/DateTime.h"

namespace tansy {

/// Where in time an activity stands that comes back every few days.
class ActivityUtils {
 public:
  /// Finds the window that holds the current time: the configured one, or that one moved
  /// later by whole cycles of days. A cycle below 1 never comes back. Neither end belongs to
  /// a window; where windows overlap, the first wins. Without one, both results are `Min`.
  static bool TryCalculateActivityDate(const DateTime& current, const DateTime& configStart,
                                       const DateTime& configEnd, int32_t cycle, DateTime& startNow,
                                       DateTime& endNow);
  /// The same for a window that is announced before it starts: it begins with its notice.
  static bool TryCalculateActivityDate(const DateTime& current, const DateTime& configNotice,
                                       const DateTime& configStart, const DateTime& configEnd, int32_t cycle,
                                       DateTime& noticeNow, DateTime& startNow, DateTime& endNow);
  /// When the next window is announced; `DateTime::Max` when none is to come.
  static DateTime NextNotice(const DateTime& current, const DateTime& configNotice, int32_t cycle);
};

}  // namespace tansy
