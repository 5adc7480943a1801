#pragma once

#include <compare>
#include <cstdint>
#include <string>
#include <string_view>

namespace tansy {

/// A length of time in ticks of 100 ns. All arithmetic saturates.
class TimeSpan {
 public:
  static constexpr int64_t TicksPerMillisecond = 10'000;
  static constexpr int64_t TicksPerSecond = 10'000'000;
  static constexpr int64_t TicksPerDay = 86'400 * TicksPerSecond;

  constexpr TimeSpan() = default;
  constexpr explicit TimeSpan(int64_t ticks) : ticks_(ticks) {}
  /// Rounded to the millisecond, halves away from zero.
  static TimeSpan FromSeconds(double seconds);
  static TimeSpan FromMinutes(double minutes) { return FromSeconds(minutes * 60); }
  static TimeSpan FromHours(double hours) { return FromSeconds(hours * 3600); }
  static TimeSpan FromDays(double days) { return FromSeconds(days * 86400); }

  constexpr int64_t Ticks() const { return ticks_; }
  /// The parts, truncated toward zero.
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

/// What a text without an offset is taken for.
enum class ZoneIfNone { Utc, Local };

/// A moment: ticks of 100 ns since the first day of year 1, with the offset of
/// the place where it was noted. Two are equal when they name one instant.
/// `Min` means "unset", `Max` means "never"; arithmetic and numbers from outside
/// saturate at both.
class DateTime {
 public:
  static const DateTime Min;
  static const DateTime Max;

  constexpr DateTime() = default;
  /// `ticks` count on the clock of the place that has this offset.
  constexpr explicit DateTime(int64_t ticks, int offsetMinutes = 0)
      : ticks_(ticks < 0          ? 0
               : ticks > LastTick ? LastTick
                                  : ticks),
        offset_(offsetMinutes) {}
  /// A day or a part out of range raises a RangeError.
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
  /// 0 is Sunday.
  int DayOfWeek() const;
  int OffsetMinutes() const { return offset_; }

  int64_t Ticks() const { return ticks_; }
  int64_t UtcTicks() const;
  int64_t UnixMilliseconds() const;
  int64_t UnixSeconds() const;

  /// The start of the day, on the clock of this moment's place.
  DateTime Date() const;
  /// The start of the day in UTC.
  DateTime UtcDate() const { return ToUtc().Date(); }
  DateTime ToUtc() const { return ToOffset(0); }
  /// `Min` and `Max` have no other clock time and stay as they are.
  DateTime ToOffset(int minutes) const;
  /// On the clock of this machine's place (the simulated one in a simulated run).
  DateTime ToLocal() const;

  DateTime AddTicks(int64_t ticks) const;
  /// Rounded to the millisecond, halves away from zero.
  DateTime AddSeconds(double seconds) const { return *this + TimeSpan::FromSeconds(seconds); }
  DateTime AddHours(double hours) const { return AddSeconds(hours * 3600); }
  DateTime AddDays(double days) const { return AddSeconds(days * 86400); }
  /// The last day of a shorter month stands in for a missing day.
  DateTime AddMonths(int months) const;
  DateTime operator+(TimeSpan span) const { return AddTicks(span.Ticks()); }
  DateTime operator-(TimeSpan span) const { return *this + -span; }
  TimeSpan operator-(const DateTime& other) const;

  friend std::strong_ordering operator<=>(const DateTime& a, const DateTime& b) {
    return a.UtcTicks() <=> b.UtcTicks();
  }
  friend bool operator==(const DateTime& a, const DateTime& b) { return a.UtcTicks() == b.UtcTicks(); }

  /// "3/7/2024 4:05:09 PM +08:00"; fractions of a second are dropped.
  std::string GeneralText() const;
  /// "5/1/2024 12:00:00 AM".
  std::string GeneralTextWithoutOffset() const;
  /// "2025-03-09T16:05:06.5+00:00", up to 7 decimals.
  std::string IsoText() const;

  /// Reads both general forms, ISO 8601 (T or blank, with or without fraction,
  /// offset or Z) and a date alone. Leaves `result` untouched on failure.
  static bool TryParse(std::string_view text, ZoneIfNone zoneIfNone, DateTime& result);

  /// The local zone's offset from UTC at an instant. A simulated run sets its own.
  static int (*LocalOffsetMinutes)(const DateTime& utc);

 private:
  /// The last of 31 December 9999.
  static constexpr int64_t LastTick = 3'652'059 * TimeSpan::TicksPerDay - 1;

  int64_t ticks_ = 0;
  int offset_ = 0;
};

}  // namespace tansy
