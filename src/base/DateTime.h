#pragma once

#include <compare>
#include <cstdint>
#include <string>
#include <string_view>

namespace tansy {

/// A length of time in ticks of 100 ns. Arithmetic saturates instead of overflowing.
class TimeSpan {
 public:
  static constexpr int64_t TicksPerMillisecond = 10'000;
  static constexpr int64_t TicksPerSecond = 10'000'000;
  static constexpr int64_t TicksPerDay = 86'400 * TicksPerSecond;

  constexpr TimeSpan() = default;
  constexpr explicit TimeSpan(int64_t ticks) : ticks_(ticks) {}
  /// Creates a span, rounded to the nearest millisecond, halves away from zero.
  static TimeSpan FromSeconds(double seconds);
  static TimeSpan FromMinutes(double minutes) { return FromSeconds(minutes * 60); }
  static TimeSpan FromHours(double hours) { return FromSeconds(hours * 3600); }
  static TimeSpan FromDays(double days) { return FromSeconds(days * 86400); }

  constexpr int64_t Ticks() const { return ticks_; }
  // The functions from `Days` to `Milliseconds` each return one part of the span, truncated toward zero: for
  // 26 hours, Days() is 1 and Hours() is 2. The functions that begin with "Total" return the whole span in
  // one unit: TotalHours() is 26.
  constexpr int Days() const { return static_cast<int>(ticks_ / TicksPerDay); }
  constexpr int Hours() const { return static_cast<int>(ticks_ / (3600 * TicksPerSecond) % 24); }
  constexpr int Minutes() const { return static_cast<int>(ticks_ / (60 * TicksPerSecond) % 60); }
  constexpr int Seconds() const { return static_cast<int>(ticks_ / TicksPerSecond % 60); }
  constexpr int Milliseconds() const { return static_cast<int>(ticks_ / TicksPerMillisecond % 1000); }
  constexpr double TotalDays() const { return static_cast<double>(ticks_) / TicksPerDay; }
  constexpr double TotalHours() const { return TotalSeconds() / 3600; }
  constexpr double TotalSeconds() const { return static_cast<double>(ticks_) / TicksPerSecond; }

  friend constexpr auto operator<=>(TimeSpan, TimeSpan) = default;
  TimeSpan operator+(TimeSpan other) const;
  TimeSpan operator-(TimeSpan other) const;
  TimeSpan operator-() const { return TimeSpan() - *this; }

 private:
  int64_t ticks_ = 0;
};

/// The time zone of a text that has no UTC offset.
enum class ZoneIfNone { Utc, Local };

/// A moment in time: ticks of 100 ns since 1 January of year 1 on a local clock, and that clock's offset from
/// UTC. Moments are equal if they are the same instant, whatever their offsets. `Min` means "unset" and `Max`
/// means "never". Arithmetic and conversions from Unix time return `Min` or `Max` if the result lies outside
/// their range.
class DateTime {
 public:
  static const DateTime Min;
  static const DateTime Max;

  constexpr DateTime() = default;
  /// Creates a moment from the ticks on a local clock and that clock's offset from UTC.
  constexpr explicit DateTime(int64_t ticks, int offsetMinutes = 0)
      : ticks_(ticks < 0          ? 0
               : ticks > LastTick ? LastTick
                                  : ticks),
        offset_(offsetMinutes) {}
  /// Creates a moment from a date and a time of day. Raises a RangeError if they do not exist.
  DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0, int offsetMinutes = 0);

  static DateTime FromUnixMilliseconds(int64_t milliseconds);
  static DateTime FromUnixSeconds(int64_t seconds);
  static DateTime FromUtcTicks(int64_t ticks) { return DateTime(ticks); }

  int Year() const;
  int Month() const;
  int Day() const;
  int Hour() const;
  int Minute() const;
  int Second() const;
  int DayOfYear() const;
  /// Returns 0 for Sunday to 6 for Saturday.
  int DayOfWeek() const;
  int OffsetMinutes() const { return offset_; }

  int64_t Ticks() const { return ticks_; }
  int64_t UtcTicks() const;
  int64_t UnixMilliseconds() const;
  int64_t UnixSeconds() const;

  /// Returns the start of the day, with the same offset from UTC.
  DateTime Date() const;
  /// Returns the start of the day in UTC.
  DateTime UtcDate() const { return ToUtc().Date(); }
  DateTime ToUtc() const { return ToOffset(0); }
  /// Returns the same instant with another offset from UTC. `Min` and `Max` always get offset 0.
  DateTime ToOffset(int minutes) const;
  /// Returns this instant in the machine's time zone, or in the simulated time zone if the clock is
  /// simulated.
  DateTime ToLocal() const;

  DateTime AddTicks(int64_t ticks) const;
  /// Adds seconds, rounded to the nearest millisecond, halves away from zero.
  DateTime AddSeconds(double seconds) const { return *this + TimeSpan::FromSeconds(seconds); }
  DateTime AddHours(double hours) const { return AddSeconds(hours * 3600); }
  DateTime AddDays(double days) const { return AddSeconds(days * 86400); }
  /// Adds months. If the new month is too short for the day, the result is the last day of that month.
  DateTime AddMonths(int months) const;
  DateTime operator+(TimeSpan span) const { return AddTicks(span.Ticks()); }
  DateTime operator-(TimeSpan span) const { return *this + -span; }
  TimeSpan operator-(const DateTime& other) const;

  friend std::strong_ordering operator<=>(const DateTime& a, const DateTime& b) {
    return a.UtcTicks() <=> b.UtcTicks();
  }
  friend bool operator==(const DateTime& a, const DateTime& b) { return a.UtcTicks() == b.UtcTicks(); }

  /// Returns text like "3/7/2024 4:05:09 PM +08:00". Fractions of a second are dropped.
  std::string GeneralText() const;
  /// Returns text like "5/1/2024 12:00:00 AM".
  std::string GeneralTextWithoutOffset() const;
  /// Returns text like "2025-03-09T16:05:06.5+00:00", with up to 7 decimals.
  std::string IsoText() const;

  /// Reads a text that `GeneralText` or `GeneralTextWithoutOffset` has written, a date and time in ISO 8601
  /// (with T or a blank between them; fraction and offset are optional), or a date alone. Leaves `result`
  /// unchanged on failure.
  static bool TryParse(std::string_view text, ZoneIfNone zoneIfNone, DateTime& result);

  /// Returns the local time zone's offset from UTC at an instant. Replaced by the engine if the clock is
  /// simulated.
  static int (*LocalOffsetMinutes)(const DateTime& utc);

 private:
  /// The last tick of 31 December 9999.
  static constexpr int64_t LastTick = 3'652'059 * TimeSpan::TicksPerDay - 1;

  int64_t ticks_ = 0;
  int offset_ = 0;
};

}  // namespace tansy
