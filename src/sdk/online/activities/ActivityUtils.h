#pragma once

#include "base/DateTime.h"

namespace tansy {

/// Calculates the time windows of activities that are repeated every few days.
class ActivityUtils {
 public:
  /// Finds the time window that contains the current time: the configured window, or one of its repetitions
  /// every `cycle` days. If `cycle` is below 1, the window is not repeated. The exact start and end of a
  /// window don't belong to it. If windows overlap, the first one is used. If there is no such window,
  /// returns false and sets the results to `DateTime::Min`.
  static bool TryCalculateActivityDate(const DateTime& current, const DateTime& configStart,
                                       const DateTime& configEnd, int32_t cycle, DateTime& startNow,
                                       DateTime& endNow);
  /// Finds the time window of an activity that is announced before it starts. The window begins with the
  /// announcement. Repetitions are handled as in the overload without `configNotice`.
  static bool TryCalculateActivityDate(const DateTime& current, const DateTime& configNotice,
                                       const DateTime& configStart, const DateTime& configEnd, int32_t cycle,
                                       DateTime& noticeNow, DateTime& startNow, DateTime& endNow);
};

}  // namespace tansy
