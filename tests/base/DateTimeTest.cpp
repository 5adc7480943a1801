/*
 * Checks dates with a UTC offset and the spans between them: text formats, calendar arithmetic,
 * Unix time and the limits of the range. The tests share a fixture that replaces the process-wide
 * function for the local offset, so results don't depend on the time zone of the machine. Equality
 * compares instants, so tests that also care about the offset compare texts or parts such as the
 * hour.
 */
#include <gtest/gtest.h>
#include <limits>

#include "base/DateTime.h"
#include "base/Errors.h"

namespace tansy {
namespace {

constexpr int64_t Most = std::numeric_limits<int64_t>::max();
constexpr int64_t Least = std::numeric_limits<int64_t>::min();

class DateTimeTest : public ::testing::Test {
 protected:
  // Sets a local time zone with summer time: UTC-5 until 10 March 2024, 07:00 UTC, and UTC-4 afterwards.
  DateTimeTest() {
    // The lambda captures nothing, so it converts to the plain function pointer that the static
    // member holds.
    DateTime::LocalOffsetMinutes = [](const DateTime& utc) {
      return utc < DateTime(2024, 3, 10, 7) ? -300 : -240;
    };
  }
  // The function is static and outlives the fixture. Without this line, later tests in the same
  // process would run in the zone set here.
  ~DateTimeTest() override { DateTime::LocalOffsetMinutes = before_; }

 private:
  // Initialized before the body of the constructor runs, so it holds the previous function and not
  // the lambda.
  int (*before_)(const DateTime&) = DateTime::LocalOffsetMinutes;
};

TEST_F(DateTimeTest, WritesEachTextFormat) {
  // A tick is 100 nanoseconds, so 5,000,000 ticks are half a second. Only the ISO text shows it;
  // the general texts drop fractions.
  const DateTime afternoon = DateTime(2024, 3, 7, 16, 5, 9, 480).AddTicks(5'000'000);
  EXPECT_EQ(afternoon.GeneralText(), "3/7/2024 4:05:09 PM +08:00");
  EXPECT_EQ(afternoon.GeneralTextWithoutOffset(), "3/7/2024 4:05:09 PM");
  EXPECT_EQ(afternoon.IsoText(), "2024-03-07T16:05:09.5+08:00");
  EXPECT_EQ(DateTime(2024, 5, 1, 0, 0, 0, -210).GeneralText(), "5/1/2024 12:00:00 AM -03:30");
  EXPECT_EQ(DateTime::Min.GeneralText(), "1/1/0001 12:00:00 AM +00:00");
  EXPECT_EQ(DateTime::Max.IsoText(), "9999-12-31T23:59:59.9999999+00:00");
}

TEST_F(DateTimeTest, ParsesEachTextFormatAndRejectsBadDates) {
  const struct {
    const char* text;
    ZoneIfNone zone;
    const char* expected;
  } cases[] = {
      {"3/7/2024 4:05:09 PM +08:00", ZoneIfNone::Utc, "2024-03-07T16:05:09+08:00"},
      {"3/7/2024 12:05:09\u202FAM -03:30", ZoneIfNone::Utc, "2024-03-07T00:05:09-03:30"},
      {"5/1/2024 12:00:00 PM", ZoneIfNone::Utc, "2024-05-01T12:00:00+00:00"},
      {"5/1/2024 12:00:00 PM", ZoneIfNone::Local, "2024-05-01T12:00:00-04:00"},
      {"2025-03-09T16:05:06.5+00:00", ZoneIfNone::Local, "2025-03-09T16:05:06.5+00:00"},
      {"2025-03-09 16:05:06.123456789Z", ZoneIfNone::Local, "2025-03-09T16:05:06.1234567+00:00"},
      {" 2025-03-09 ", ZoneIfNone::Utc, "2025-03-09T00:00:00+00:00"},
      {"3/9/2025", ZoneIfNone::Utc, "2025-03-09T00:00:00+00:00"},
      // The last second before the change to summer time, and the first one after it.
      {"2024-03-10 01:59:59", ZoneIfNone::Local, "2024-03-10T01:59:59-05:00"},
      {"2024-03-10 03:00:00", ZoneIfNone::Local, "2024-03-10T03:00:00-04:00"},
      // The smallest date means "unset". It stays the same in every time zone.
      {"0001-01-01T00:00:00", ZoneIfNone::Local, "0001-01-01T00:00:00+00:00"},
      // The largest date means "never". It is restored exactly, even from formats without fractions of a
      // second.
      {"12/31/9999 11:59:59 PM +00:00", ZoneIfNone::Utc, "9999-12-31T23:59:59.9999999+00:00"},
      {"12/31/9999 11:59:59 PM", ZoneIfNone::Local, "9999-12-31T23:59:59.9999999+00:00"},
  };
  // `ASSERT_TRUE` ends the test if a text can't be parsed, so a value that was not read is never
  // compared.
  for (const auto& [text, zone, expected] : cases) {
    DateTime value;
    ASSERT_TRUE(DateTime::TryParse(text, zone, value)) << text;
    EXPECT_EQ(value.IsoText(), expected) << text;
  }
  for (const char* text :
       {"", "soon", "638771331060000000", "2/30/2024", "2025-02-29", "13/1/2024", "3/7/2024 13:00:00 PM",
        "3/7/2024 25:00:00", "2025-03-09T16:05:06+15:00", "2025-03-09 x", "2025-03-09T", "1/1/0000"}) {
    // Starts from a value that none of the texts describe, to show that a failed parse leaves its
    // output unchanged.
    DateTime value = DateTime::Max;
    EXPECT_FALSE(DateTime::TryParse(text, ZoneIfNone::Utc, value)) << text;
    EXPECT_EQ(value, DateTime::Max);
  }
}

TEST_F(DateTimeTest, ComparesInstantsAndKeepsTheOffset) {
  // 16:00 at +08:00 is 08:00 UTC, so both are the same instant.
  const DateTime here(2024, 3, 7, 16, 0, 0, 480), there(2024, 3, 7, 8);
  EXPECT_EQ(here, there);
  EXPECT_LT(there, here.AddSeconds(0.001));
  EXPECT_EQ(here.UtcDate(), DateTime(2024, 3, 7));
  // `Date` cuts the time of day at the value's own offset: midnight of 7 March at +08:00 is 16:00
  // UTC on 6 March. `UtcDate` above cuts it in UTC instead.
  EXPECT_EQ(here.Date(), DateTime(2024, 3, 6, 16));
  EXPECT_EQ(here.AddDays(1).AddMonths(1).GeneralText(), "4/8/2024 4:00:00 PM +08:00");
  // A day that the target month lacks becomes the last day of that month: 31 January plus one
  // month gives 29 February in a leap year.
  EXPECT_EQ(DateTime(2024, 1, 31).AddMonths(1), DateTime(2024, 2, 29));
  EXPECT_EQ(DateTime(2024, 1, 31).AddMonths(-2), DateTime(2023, 11, 30));
  EXPECT_EQ((here - DateTime(2024, 3, 7)).TotalHours(), 8);
  // 08:00 UTC is before the change to summer time, so the offset is -5 hours and the local hour is
  // 3.
  EXPECT_EQ(here.ToLocal().Hour(), 3);
}

TEST_F(DateTimeTest, FollowsTheCalendar) {
  const DateTime leapDay(2024, 2, 29);
  // 31 days of January plus 29 give 60. The day was a Thursday, which counts as 4.
  EXPECT_EQ(leapDay.DayOfYear(), 60);
  EXPECT_EQ(leapDay.DayOfWeek(), 4);
  EXPECT_THROW(DateTime(2023, 2, 29), RangeError);
  // Split each day of four centuries into its year, month and day, and combine them again.
  for (DateTime day(1899, 12, 31); day.Year() < 2300; day = day.AddDays(1))
    ASSERT_EQ(DateTime(day.Year(), day.Month(), day.Day()).Ticks(), day.Ticks());
}

TEST_F(DateTimeTest, ConvertsToAndFromUnixTime) {
  // Ticks count from the start of year 1, Unix time from 1970.
  EXPECT_EQ(DateTime(2025, 3, 9, 16, 5, 6).UtcTicks(), 638771331060000000);
  EXPECT_EQ(DateTime(2025, 3, 9, 16, 5, 6).UnixMilliseconds(), 1741536306000);
  EXPECT_EQ(DateTime::FromUnixSeconds(1741536306), DateTime(2025, 3, 9, 16, 5, 6));
  EXPECT_EQ(DateTime::FromUnixMilliseconds(-1).UnixMilliseconds(), -1);
  // Seconds are rounded down, not towards zero: one millisecond before 1970 lies in second -1, not
  // in second 0.
  EXPECT_EQ(DateTime::FromUnixMilliseconds(-1).UnixSeconds(), -1);
}

TEST_F(DateTimeTest, ArithmeticSaturatesAtMinAndMax) {
  // Offsets on both sides of UTC, together with both ends of the range, check that saturation
  // doesn't depend on the offset or on the start.
  const DateTime west(2024, 3, 7, 0, 0, 0, -300), east(2024, 3, 7, 0, 0, 0, 300);
  for (const DateTime& start : {west, east, DateTime::Min, DateTime::Max}) {
    EXPECT_EQ(start.AddSeconds(1e300), DateTime::Max);
    EXPECT_EQ(start.AddTicks(Least), DateTime::Min);
    EXPECT_EQ(start.AddMonths(1'000'000), DateTime::Max);
    EXPECT_EQ(start.AddMonths(-1'000'000), DateTime::Min);
  }
  // Shifting the limits to another offset would leave the range of years 1 to 9999, so they stay
  // the same instants.
  EXPECT_EQ(DateTime::Min.ToLocal(), DateTime::Min);
  EXPECT_EQ(DateTime::Max.ToOffset(480), DateTime::Max);
  // Numbers from saves and servers may be out of range.
  EXPECT_EQ(DateTime::FromUtcTicks(Most), DateTime::Max);
  EXPECT_EQ(DateTime::FromUtcTicks(-1), DateTime::Min);
  EXPECT_EQ(DateTime::FromUnixSeconds(Most), DateTime::Max);
  EXPECT_EQ(DateTime::FromUnixMilliseconds(Least), DateTime::Min);
}

TEST_F(DateTimeTest, SpansGivePartsAndTotalsAndSaturate) {
  // Minus 2 days, 3 hours, 4 minutes and 5.25 seconds, which is -183,845.25 seconds in total. Each
  // part below carries the sign of the span.
  const TimeSpan span = TimeSpan::FromSeconds(-(2 * 86400 + 3 * 3600 + 4 * 60 + 5.25));
  EXPECT_EQ(span.Days(), -2);
  EXPECT_EQ(span.Hours(), -3);
  EXPECT_EQ(span.Minutes(), -4);
  EXPECT_EQ(span.Seconds(), -5);
  EXPECT_EQ(span.Milliseconds(), -250);
  EXPECT_EQ(span.TotalSeconds(), -183845.25);
  // Rounds to milliseconds, halves away from zero.
  EXPECT_EQ(TimeSpan::FromSeconds(0.0625).Ticks(), 630'000);
  // 62.5 milliseconds become 63, and one millisecond is 10,000 ticks, hence 630,000 with either
  // sign.
  EXPECT_EQ(TimeSpan::FromSeconds(-0.0625).Ticks(), -630'000);
  // The smallest 64-bit integer has no positive counterpart, so its negation saturates at the
  // largest one.
  EXPECT_EQ(-TimeSpan(Least), TimeSpan(Most));
  EXPECT_EQ(TimeSpan(Most) + TimeSpan(1), TimeSpan(Most));
  EXPECT_EQ(TimeSpan(Least) - TimeSpan(1), TimeSpan(Least));
}

}  // namespace
}  // namespace tansy
