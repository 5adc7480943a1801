/*
 * Checks how `MyTimer` writes a remaining time: as a clock, with two units, with the largest unit,
 * or down to minutes. The units come from the current language, which the second test changes.
 */
#include "engine/assets/Texts.h"
#include "game/shell/services/LanguageManager.h"
#include "game/shell/time/MyTimer.h"
#include "support/EngineTest.h"

namespace tansy {

class MyTimerTest : public EngineTest {};

TEST_F(MyTimerTest, WritesTheRemainingTimeInEachFormat) {
  struct Case {
    int seconds;
    const char *clock, *two, *largest, *minutes;
  };
  // 90061 seconds are 1 day, 1 hour, 1 minute and 1 second. The clock has no days and shows 25
  // hours, while the other formats split the day off. A negative time is written like 0.
  for (const auto& [seconds, clock, two, largest, minutes] :
       {Case{-5, "00", "0s", "0s", "0"}, Case{5, "05", "5s", "5s", "0"},
        Case{65, "01:05", "1m 5s", "1m", "1m"}, Case{3600, "01:00:00", "1h 0m", "1h", "1h0m"},
        Case{90061, "25:01:01", "1d 1h", "1d", "1d1h1m"}}) {
    EXPECT_EQ(MyTimer::ReturnNumUntilSecond(seconds), clock);
    EXPECT_EQ(MyTimer::ReturnTextUntilSecond_MaxShowTwo(seconds), two);
    EXPECT_EQ(MyTimer::ReturnLargestUnit(TimeSpan::FromSeconds(seconds)), largest);
    EXPECT_EQ(MyTimer::ReturnTextUntilMin(seconds), minutes) << seconds;
  }
}

TEST_F(MyTimerTest, TimeUnitsFollowTheLanguage) {
  // Writes a time before the language changes, so units kept from this first call would show up
  // below.
  MyTimer::ReturnTextUntilSecond_MaxShowTwo(5);
  // The line break at the end of the name must not prevent the match.
  LanguageManager::SetNewLanguage("Deutsch\r");
  EXPECT_EQ(Texts::Current().code, "de");
  EXPECT_EQ(MyTimer::ReturnTextUntilSecond_MaxShowTwo(90061), "1\u00A0T 1\u00A0Std");
  // An unknown name leaves the language as it was.
  LanguageManager::SetNewLanguage("...");
  EXPECT_EQ(LanguageManager::GetCurrentLanguageName(), "Deutsch");
}

}  // namespace tansy
