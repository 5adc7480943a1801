/*
 * Checks the search for the activity window that contains a given time by running a table of cases
 * through ActivityUtils::TryCalculateActivityDate. Its longer form takes a time of notice, and its
 * shorter form must agree wherever notice and start are equal.
 */
#include <gtest/gtest.h>

#include "sdk/online/activities/ActivityUtils.h"

namespace tansy {

TEST(ActivityUtilsTest, FindsTheWindowThatContainsTheTime) {
  const auto january = [](int day) { return DateTime(2024, 1, day); };
  const DateTime none = DateTime::Min;
  // `cycle` is in days, and `found` is the expected start, or `none`. Both ends of a window are
  // excluded. On January 20, a cycle of 14 gives the window from 15 to 22, while January 10 lies
  // in the gap before it.
  const struct {
    DateTime now, notice, start, end;
    int32_t cycle;
    DateTime found;
  } cases[] = {
      {january(2), january(1), january(1), january(1), 0, none},
      {january(1), january(1), january(1), january(8), 7, none},
      {january(1).AddTicks(1), january(1), january(1), january(8), 7, january(1)},
      {january(8), january(1), january(1), january(8), 7, none},
      {january(20), january(1), january(1), january(8), 14, january(15)},
      {january(10), january(1), january(1), january(8), 14, none},
      {january(10), january(1), january(1), january(8), 0, none},
      {january(10), january(1), january(1), january(8), -7, none},
      {january(10), january(1), january(1), january(8), 2'000'000'000, none},
      {january(2).AddDays(365 * 28), january(1), january(1), january(2), 1, none},
      // The first of these activities is announced two days before it starts. The second is announced only
      // after its start, which is invalid.
      {january(14), january(1), january(3), january(8), 12, january(15)},
      {january(2), january(4), january(3), january(8), 0, none},
  };
  for (const auto& one : cases) {
    DateTime notice, start, end;
    const bool isFound = ActivityUtils::TryCalculateActivityDate(one.now, one.notice, one.start, one.end,
                                                                 one.cycle, notice, start, end);
    EXPECT_EQ(isFound, one.found != none) << one.now.IsoText();
    EXPECT_EQ(start, one.found) << one.now.IsoText();
    EXPECT_EQ(end - start, isFound ? one.end - one.start : TimeSpan()) << one.now.IsoText();
    // The shorter form has no time of notice, so it can only be compared when the window opens at
    // its start.
    if (one.notice != one.start) continue;
    DateTime plainStart, plainEnd;
    ActivityUtils::TryCalculateActivityDate(one.now, one.start, one.end, one.cycle, plainStart, plainEnd);
    EXPECT_EQ(std::pair(plainStart, plainEnd), std::pair(start, end));
  }
}

}  // namespace tansy
