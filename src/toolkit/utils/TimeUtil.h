#pragma once

#include <cstdint>

#include "base/DateTime.h"

namespace tansy {

/// UTC timestamps, and the beginning and end of days.
class TimeUtil {
 public:
  static const DateTime UTC_BASE;

  /// Returns the current time, or `dt`, in seconds since `UTC_BASE`, with fractions.
  static double GetUTCTimestamp();
  static double GetUTCTimestamp(const DateTime& dt);
  /// Returns the current time in whole seconds since `UTC_BASE`, or in whole milliseconds if `second` is
  /// false. Halves are rounded to the even number: 2.5 gives 2.
  static int64_t GetUTCTimestamp(bool second);
  /// Converts a timestamp to a time, rounded to the millisecond. Raises a RangeError for a time that
  /// `DateTime` can't hold.
  static DateTime FromUTCTimestamp(double timestamp);

  static DateTime GetDayStart(const DateTime& dataTime) { return dataTime.Date(); }
  /// Unused by this game.
  static DateTime GetDayEnd(const DateTime& dataTime);
  /// Unused by this game.
  static bool IsDayEnd(const DateTime& dataTime);

  /// Returns the device's offset from UTC in whole hours. Half hours are dropped.
  static int GetLocalTimeZone();
  static int GetLocalTimeZoneSeconds() { return GetLocalTimeZone() * 3600; }
  /// Returns the same as `GetUTCTimestamp(second)`, but at most `checkTime`. Unused by this game.
  static int64_t GetFixUTCTimestamp(int64_t checkTime, bool second);
};

}  // namespace tansy
