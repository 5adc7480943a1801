#include "base/DateTime.h"

#include <algorithm>
#include <charconv>
#include <chrono>
#include <cmath>
#include <ctime>
#include <limits>
#include <optional>

#include "base/Errors.h"
#include "base/Format.h"
#include "base/Utf.h"

namespace tansy {

namespace {

constexpr int64_t TicksPerMinute = 60 * TimeSpan::TicksPerSecond;
/// Ticks from 1 January of year 1 to 1 January 1970.
constexpr int64_t TicksToUnix = 719'162 * TimeSpan::TicksPerDay;

int64_t AddSaturated(int64_t a, int64_t b) {
  int64_t sum;
  if (!__builtin_add_overflow(a, b, &sum)) return sum;
  return a > 0 ? std::numeric_limits<int64_t>::max() : std::numeric_limits<int64_t>::min();
}

constexpr std::chrono::sys_days FirstDay{std::chrono::year(1) / 1 / 1};

std::chrono::year_month_day DateOf(int64_t ticks) {
  return FirstDay + std::chrono::days(ticks / TimeSpan::TicksPerDay);
}

int64_t TicksOf(const std::chrono::year_month_day& date) {
  return (std::chrono::sys_days(date) - FirstDay).count() * TimeSpan::TicksPerDay;
}

std::string OffsetText(int minutes) {
  return Format("{0}{1:00}:{2:00}", minutes < 0 ? "-" : "+", std::abs(minutes) / 60, std::abs(minutes) % 60);
}

DateTime FromUnix(int64_t count, int64_t ticksEach) {
  const int64_t limit = std::numeric_limits<int64_t>::max() / ticksEach;
  return DateTime(AddSaturated(TicksToUnix, std::clamp(count, -limit, limit) * ticksEach));
}

int SystemOffsetMinutes(const DateTime& utc) {
  const std::time_t seconds = utc.UnixSeconds();
  std::tm local{};
  return localtime_r(&seconds, &local) ? static_cast<int>(local.tm_gmtoff / 60) : 0;
}

/// The part of a date's text that has not been read yet. Each function reads a piece at the front and removes
/// it.
class Pieces {
 public:
  explicit Pieces(std::string_view text) : text_(text) {}

  bool Number(int& value, size_t most = 4) {
    size_t digits = 0;
    while (digits < std::min(most, text_.size()) && text_[digits] >= '0' && text_[digits] <= '9') ++digits;
    if (!digits) return false;
    std::from_chars(text_.data(), text_.data() + digits, value);
    text_.remove_prefix(digits);
    return true;
  }
  bool Take(std::string_view what) {
    if (!EqualsIgnoringCase(text_.substr(0, what.size()), what)) return false;
    text_.remove_prefix(what.size());
    return true;
  }
  /// Skips blanks and returns whether there were any. Includes the no-break
  /// spaces that newer formatters write before AM and PM.
  bool Blanks() {
    const size_t before = text_.size();
    while (Take(" ") || Take("\xC2\xA0") || Take("\xE2\x80\xAF")) {
    }
    return text_.size() != before;
  }
  /// Reads the decimals of a second and returns them in ticks. Decimals after the seventh are ignored.
  int64_t Fraction() {
    int64_t ticks = 0;
    int digits = 0;
    for (; !text_.empty() && text_[0] >= '0' && text_[0] <= '9'; text_.remove_prefix(1), ++digits)
      if (digits < 7) ticks = ticks * 10 + (text_[0] - '0');
    for (; digits < 7; ++digits) ticks *= 10;
    return ticks;
  }
  bool AtEnd() const { return text_.empty(); }

 private:
  std::string_view text_;
};

/// A date and a time of day, split into their parts. `fraction` is the fraction of a second in ticks.
struct Moment {
  int year = 0, month = 0, day = 0, hour = 0, minute = 0, second = 0;
  int64_t fraction = 0;

  /// Reads a date like "3/7/2024" (month first) or "2024-03-07".
  bool ReadDay(Pieces& pieces) {
    int first = 0;
    if (!pieces.Number(first)) return false;
    if (pieces.Take("-")) {
      year = first;
      return pieces.Number(month, 2) && pieces.Take("-") && pieces.Number(day, 2);
    }
    month = first;
    return pieces.Take("/") && pieces.Number(day, 2) && pieces.Take("/") && pieces.Number(year);
  }
  /// Reads a time like " 16:05", "T16:05:09.5" or " 4:05:09 PM", with the blank or "T" before it. Also
  /// returns true if the text has no time.
  bool ReadClock(Pieces& pieces) {
    if (!pieces.Take("T") && !pieces.Blanks()) return true;
    if (!pieces.Number(hour, 2) || !pieces.Take(":") || !pieces.Number(minute, 2)) return false;
    if (pieces.Take(":") && !pieces.Number(second, 2)) return false;
    if (pieces.Take(".")) fraction = pieces.Fraction();
    pieces.Blanks();
    const bool evening = pieces.Take("PM");
    if (evening || pieces.Take("AM")) {
      if (hour < 1 || hour > 12) return false;
      hour = hour % 12 + (evening ? 12 : 0);
    }
    pieces.Blanks();
    return true;
  }
  std::chrono::year_month_day Date() const { return std::chrono::year(year) / month / day; }
  bool IsReal() const {
    return year >= 1 && year <= 9999 && month >= 1 && month <= 12 && day >= 1 && day <= 31 && Date().ok() &&
           hour >= 0 && hour < 24 && minute >= 0 && minute < 60 && second >= 0 && second < 60;
  }
  int64_t Ticks() const {
    return TicksOf(Date()) + (hour * 3600LL + minute * 60 + second) * TimeSpan::TicksPerSecond + fraction;
  }
};

/// Reads an offset from UTC like "Z", "+08:00" or "-0330". Leaves `offset` empty if the text has none.
bool ReadOffset(Pieces& pieces, std::optional<int>& offset) {
  if (pieces.Take("Z")) {
    offset = 0;
    return true;
  }
  const bool west = pieces.Take("-");
  if (!west && !pieces.Take("+")) return true;
  int hours = 0, minutes = 0;
  if (!pieces.Number(hours, 2)) return false;
  pieces.Take(":");
  pieces.Number(minutes, 2);
  offset = (hours * 60 + minutes) * (west ? -1 : 1);
  return minutes < 60 && std::abs(*offset) <= 14 * 60;
}

}  // namespace

// --- TimeSpan ----------------------------------------------------------------

TimeSpan TimeSpan::FromSeconds(double seconds) {
  const double milliseconds = std::round(seconds * 1000);
  if (std::isnan(milliseconds)) return TimeSpan();
  constexpr double Most = static_cast<double>(std::numeric_limits<int64_t>::max() / TicksPerMillisecond);
  if (std::abs(milliseconds) >= Most)
    return TimeSpan(milliseconds > 0 ? std::numeric_limits<int64_t>::max()
                                     : std::numeric_limits<int64_t>::min());
  return TimeSpan(static_cast<int64_t>(milliseconds) * TicksPerMillisecond);
}

TimeSpan TimeSpan::operator+(TimeSpan other) const { return TimeSpan(AddSaturated(ticks_, other.ticks_)); }
TimeSpan TimeSpan::operator-(TimeSpan other) const {
  const int64_t least = std::numeric_limits<int64_t>::min();
  return TimeSpan(
      AddSaturated(ticks_, other.ticks_ == least ? std::numeric_limits<int64_t>::max() : -other.ticks_));
}

// --- DateTime ----------------------------------------------------------------

const DateTime DateTime::Min{};
const DateTime DateTime::Max{LastTick};
int (*DateTime::LocalOffsetMinutes)(const DateTime& utc) = SystemOffsetMinutes;

DateTime::DateTime(int year, int month, int day, int hour, int minute, int second, int offsetMinutes)
    : offset_(offsetMinutes) {
  const Moment moment{year, month, day, hour, minute, second};
  if (!moment.IsReal())
    throw RangeError(Format("There is no moment {0}-{1:00}-{2:00} {3:00}:{4:00}:{5:00}.", year, month, day,
                            hour, minute, second));
  ticks_ = moment.Ticks();
}

DateTime DateTime::FromUnixMilliseconds(int64_t milliseconds) {
  return FromUnix(milliseconds, TimeSpan::TicksPerMillisecond);
}
DateTime DateTime::FromUnixSeconds(int64_t seconds) { return FromUnix(seconds, TimeSpan::TicksPerSecond); }

int DateTime::Year() const { return static_cast<int>(DateOf(ticks_).year()); }
int DateTime::Month() const { return static_cast<int>(static_cast<unsigned>(DateOf(ticks_).month())); }
int DateTime::Day() const { return static_cast<int>(static_cast<unsigned>(DateOf(ticks_).day())); }
int DateTime::Hour() const { return TimeSpan(ticks_).Hours(); }
int DateTime::Minute() const { return TimeSpan(ticks_).Minutes(); }
int DateTime::Second() const { return TimeSpan(ticks_).Seconds(); }
int DateTime::DayOfYear() const {
  const int64_t newYear = TicksOf(DateOf(ticks_).year() / 1 / 1);
  return static_cast<int>((ticks_ - newYear) / TimeSpan::TicksPerDay) + 1;
}
// Returns 0 for Sunday. The ticks begin on 1 January of year 1, which was a Monday, so 1 is added.
int DateTime::DayOfWeek() const { return static_cast<int>((ticks_ / TimeSpan::TicksPerDay + 1) % 7); }

int64_t DateTime::UtcTicks() const {
  return std::clamp<int64_t>(ticks_ - offset_ * TicksPerMinute, 0, LastTick);
}
int64_t DateTime::UnixMilliseconds() const {
  const int64_t ticks = UtcTicks() - TicksToUnix;
  // Division rounds toward zero. Subtract 1 for times before 1970, so that they are rounded down, too.
  return ticks / TimeSpan::TicksPerMillisecond - (ticks % TimeSpan::TicksPerMillisecond < 0 ? 1 : 0);
}
int64_t DateTime::UnixSeconds() const {
  const int64_t milliseconds = UnixMilliseconds();
  return milliseconds / 1000 - (milliseconds % 1000 < 0 ? 1 : 0);
}

DateTime DateTime::Date() const { return DateTime(ticks_ - ticks_ % TimeSpan::TicksPerDay, offset_); }
DateTime DateTime::ToOffset(int minutes) const {
  const int64_t utc = UtcTicks(), ticks = utc + minutes * TicksPerMinute;
  return utc == 0 || utc == LastTick || ticks < 0 || ticks > LastTick ? DateTime(utc)
                                                                      : DateTime(ticks, minutes);
}
DateTime DateTime::ToLocal() const { return ToOffset(LocalOffsetMinutes(*this)); }

DateTime DateTime::AddTicks(int64_t ticks) const {
  return DateTime(AddSaturated(UtcTicks(), ticks)).ToOffset(offset_);
}

DateTime DateTime::AddMonths(int months) const {
  const int64_t count = int64_t{Year()} * 12 + Month() - 1 + months;
  if (count < 12) return Min;
  if (count >= 120'000) return Max;
  std::chrono::year_month_day date = DateOf(ticks_) + std::chrono::months(months);
  if (!date.ok()) date = date.year() / date.month() / std::chrono::last;
  return DateTime(TicksOf(date) + ticks_ % TimeSpan::TicksPerDay, offset_);
}

TimeSpan DateTime::operator-(const DateTime& other) const { return TimeSpan(UtcTicks() - other.UtcTicks()); }

std::string DateTime::GeneralTextWithoutOffset() const {
  return Format("{0}/{1}/{2:0000} {3}:{4:00}:{5:00} {6}", Month(), Day(), Year(), (Hour() + 11) % 12 + 1,
                Minute(), Second(), Hour() < 12 ? "AM" : "PM");
}
std::string DateTime::GeneralText() const { return GeneralTextWithoutOffset() + " " + OffsetText(offset_); }

std::string DateTime::IsoText() const {
  std::string text = Format("{0:0000}-{1:00}-{2:00}T{3:00}:{4:00}:{5:00}", Year(), Month(), Day(), Hour(),
                            Minute(), Second());
  if (const int64_t fraction = ticks_ % TimeSpan::TicksPerSecond) {
    text += Format(".{0:0000000}", fraction);
    text.erase(text.find_last_not_of('0') + 1);
  }
  return text + OffsetText(offset_);
}

bool DateTime::TryParse(std::string_view text, ZoneIfNone zoneIfNone, DateTime& result) {
  Pieces pieces(Trim(text));
  Moment moment;
  if (!moment.ReadDay(pieces) || !moment.ReadClock(pieces) || !moment.IsReal()) return false;
  std::optional<int> offset;
  if (!ReadOffset(pieces, offset) || !pieces.AtEnd()) return false;

  const DateTime clock(moment.Ticks());
  // Most texts have no fractions of a second, so `Max` ("never") is written as a slightly earlier time. To
  // read it back correctly, every time less than a second before `Max` becomes `Max`.
  if (Max - clock < TimeSpan(TimeSpan::TicksPerSecond)) {
    result = Max;
    return true;
  }
  // `Min` means "unset" in every time zone, so it gets no local offset.
  if (!offset && zoneIfNone == ZoneIfNone::Local && clock != Min) {
    // `LocalOffsetMinutes` needs the UTC time, but only the local time is known. The inner call uses the
    // local time instead, so its result can be wrong near a change of daylight saving time. The outer call
    // corrects it.
    offset = LocalOffsetMinutes(DateTime(clock.Ticks(), LocalOffsetMinutes(clock)));
  }
  result = DateTime(clock.Ticks(), offset.value_or(0));
  return true;
}

}  // namespace tansy
