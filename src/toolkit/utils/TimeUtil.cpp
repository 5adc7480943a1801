/*
 * Converts between dates and the time since `UTC_BASE`, and answers simple questions about days
 * and the time zone, with `Clock` as the source of the current time.
 */
#include "toolkit/utils/TimeUtil.h"

#include <algorithm>
#include <cmath>

#include "base/Errors.h"
#include "engine/core/Clock.h"

namespace tansy {

const DateTime TimeUtil::UTC_BASE(1970, 1, 1);

double TimeUtil::GetUTCTimestamp() { return GetUTCTimestamp(Clock::UtcNow()); }
double TimeUtil::GetUTCTimestamp(const DateTime& dt) { return (dt - UTC_BASE).TotalSeconds(); }

int64_t TimeUtil::GetUTCTimestamp(bool second) {
  // Calculated in ticks, because a double is not precise enough to recognise an exact half.
  const int64_t unit = second ? TimeSpan::TicksPerSecond : TimeSpan::TicksPerMillisecond;
  const int64_t ticks = (Clock::UtcNow() - UTC_BASE).Ticks();
  const int64_t whole = ticks / unit, rest = ticks % unit * 2;
  // The rest was doubled to compare it with the unit without halving. With a unit of 10, 25 ticks
  // stay at 2, and 35 ticks become 4.
  return whole + (rest > unit || (rest == unit && whole % 2 != 0) ? 1 : 0);
}

DateTime TimeUtil::FromUTCTimestamp(double timestamp) {
  const double first = (DateTime::Min - UTC_BASE).TotalSeconds(),
               last = (DateTime::Max - UTC_BASE).TotalSeconds();
  // Written as a negated condition so that NaN, which fails every comparison, is refused too.
  if (!(timestamp >= first && timestamp <= last))
    throw RangeError("The timestamp lies beyond the dates there are.");
  return UTC_BASE.AddSeconds(timestamp);
}

// 86399 seconds after midnight is 23:59:59, the start of the day's last second.
DateTime TimeUtil::GetDayEnd(const DateTime& dataTime) { return dataTime.Date().AddSeconds(86'399); }
bool TimeUtil::IsDayEnd(const DateTime& dataTime) {
  return dataTime.Hour() == 23 && dataTime.Minute() == 59 && dataTime.Second() == 59;
}
int TimeUtil::GetLocalTimeZone() { return Clock::Now().OffsetMinutes() / 60; }
int64_t TimeUtil::GetFixUTCTimestamp(int64_t checkTime, bool second) {
  return std::min(GetUTCTimestamp(second), checkTime);
}

}  // namespace tansy
