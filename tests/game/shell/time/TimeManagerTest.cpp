/*
 * Checks the two kinds of day that `TimeManager` knows: the game's day, which changes at 3:00, and
 * the calendar day, which ends at midnight in UTC. `IsCrossDay` compares two times by the first
 * kind, and an event announces the change while the engine runs. The tests move the device's clock
 * from its start, midnight on 1 January 2025.
 */
#include "engine/core/Clock.h"
#include "game/shell/time/TimeManager.h"
#include "sdk/foundation/core/EventManager.h"
#include "support/EngineTest.h"

namespace tansy {
namespace {

class TimeManagerTest : public EngineTest {};

TEST_F(TimeManagerTest, DayBeginsAtThreeInTheMorning) {
  const struct {
    DateTime now, last;
    // `crossed` is the result if only a later day counts, `crossedEitherWay` if an earlier one
    // does too. At 2:00, with 4:00 on the same date as the last time, the clock has gone back over
    // 3:00, so only the second is true.
    bool crossed, crossedEitherWay;
  } cases[] = {
      {{2025, 3, 9, 3}, {2025, 3, 9, 2, 59}, true, true},
      {{2025, 3, 10, 0, 30}, {2025, 3, 9, 23, 59}, false, false},
      {{2025, 3, 9, 3}, {2025, 3, 9, 0, 30}, true, true},
      {{2025, 3, 9, 2}, {2025, 3, 9, 4}, false, true},
      {{2025, 1, 1, 10}, {2024, 12, 31, 10}, false, false},
  };
  for (const auto& [now, last, crossed, crossedEitherWay] : cases) {
    EXPECT_EQ(TimeManager::IsCrossDay(now, last, false), crossed) << now.GeneralText();
    EXPECT_EQ(TimeManager::IsCrossDay(now, last, true), crossedEitherWay) << now.GeneralText();
    // The overload that takes seconds must agree with the one that takes dates.
    EXPECT_EQ(TimeManager::IsCrossDay(now.UnixSeconds(), last.UnixSeconds(), false), crossed);
  }
}

TEST_F(TimeManagerTest, NewDayIsAnnouncedOnce) {
  using Osprey::EventManager::EventManager;
  // The handler must be registered before the clock passes 3:00, and it notes the time at which it
  // is called.
  EventManager::RegisterEvent(TimeManager::LocalCrossDayEvent,
                              EventManager::Handler<>(this, [this] { Note(Clock::Now().GeneralText()); }));
  TimeManager::GetTomorrowRefreshTimeSpan();  // Creates the time manager.
  // Advance the clock from midnight to 8 seconds before 3:00, when a new day of the game begins.
  Clock::ShiftDevice(TimeSpan::FromHours(3) - TimeSpan::FromSeconds(8));
  // Runs from 2:59:52 to 3:00:52 in steps of a second. The event comes at 3:00:04, a few seconds
  // after the change, and isn't repeated in the steps that follow.
  for (int second = 0; second < 60; ++second) Engine::Step(1);
  EXPECT_EQ(happened, (std::vector<std::string>{"1/1/2025 3:00:04 AM +00:00"}));
  // Going back two days must not announce a day again.
  Clock::ShiftDevice(TimeSpan::FromDays(-2));
  Engine::Step(6);
  EXPECT_EQ(happened.size(), 1u);
}

TEST_F(TimeManagerTest, TomorrowIsTheNextMidnightInUtc) {
  EXPECT_EQ(TimeManager::GetTomorrowRefreshTimeSpan().TotalSeconds(), 86400);
  Clock::ShiftDevice(TimeSpan::FromDays(1) - TimeSpan::FromSeconds(30));
  // At 23:59:30, 30 seconds are left until midnight. The 3:00 limit plays no part here.
  EXPECT_EQ(TimeManager::GetTomorrowRefreshTimeSpan().TotalSeconds(), 30);
  EXPECT_EQ(TimeManager::TomorrowUtc(), DateTime(2025, 1, 2));
}

}  // namespace
}  // namespace tansy
