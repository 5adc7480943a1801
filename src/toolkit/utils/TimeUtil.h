#pragma once

#include <cstdint>

#include "base/DateTime.h"

namespace tansy {

/// UTC timestamps and the borders of days.
class TimeUtil {
 public:
  static const DateTime UTC_BASE;

  /// Seconds since `UTC_BASE`, with fractions.
  static double GetUTCTimestamp();
  static double GetUTCTimestamp(const DateTime& dt);
  /// Whole seconds or milliseconds, rounded with ties to even.
  static int64_t GetUTCTimestamp(bool second);
  /// Rounded to the millisecond; raises a RangeError beyond the dates there are.
  static DateTime FromUTCTimestamp(double timestamp);

  static DateTime GetDayStart(const DateTime& dataTime) { return dataTime.Date(); }
  static DateTime GetDayEnd(const DateTime& dataTime);
  static bool IsDayEnd(const DateTime& dataTime);

  /// The whole hours of the device's offset from UTC; half hours are cut.
  static int GetLocalTimeZone();
  static int GetLocalTimeZoneSeconds() { return GetLocalTimeZone() * 3600; }
  static int64_t GetFixUTCTimestamp(int64_t checkTime, bool second);
};

}  // namespace tansy
