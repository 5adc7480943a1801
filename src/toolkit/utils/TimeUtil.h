#pragma once

#include <cstdint>

#include "base/DateTime.h"

namespace tansy {

/// UTC timestamps, and the beginning and end of days.
class TimeUtil {
 public:
  static const DateTime UTC_BASE;

  /// Returns the seconds since `UTC_BASE`, with fractions.
  static double GetUTCTimestamp();
  static double GetUTCTimestamp(const DateTime& dt);
  /// Returns whole seconds, or milliseconds if `second` is false, rounded with ties to even.
  static int64_t GetUTCTimestamp(bool second);
  /// Rounds to the millisecond. Raises a RangeError for a time that `DateTime` can't hold.
  static DateTime FromUTCTimestamp(double timestamp);

  static DateTime GetDayStart(const DateTime& dataTime) { return dataTime.Date(); }
  static DateTime GetDayEnd(const DateTime& dataTime);
  static bool IsDayEnd(const DateTime& dataTime);

  /// Returns the whole hours of the device's offset from UTC; half hours are cut.
  static int GetLocalTimeZone();
  static int GetLocalTimeZoneSeconds() { return GetLocalTimeZone() * 3600; }
  static int64_t GetFixUTCTimestamp(int64_t checkTime, bool second);
};

}  // namespace tansy
