/*
 * Checks which time window of an event counts as the current or next one, and how calls to cloud
 * functions are sent and answered. The date tests build windows around the server's time or parse
 * them from JSON, then compare the chosen one. The call test puts a stub in place of the web, and
 * requests and answers go into one list of notes, so their order is checked too.
 */
#include <cmath>

#include "engine/web/Web.h"
#include "game/profile/dates/AmazonawsConnect.h"
#include "game/profile/dates/FirstoreConfigData_EventDate.h"
#include "game/shell/manager/GameManager.h"
#include "sdk/foundation/core/TimerSystem.h"
#include "support/GameTest.h"

namespace tansy {
namespace {

using Dates = FirstoreConfigData_EventDate;

class EventDatesTest : public GameTest {
 protected:
  /// Returns the days until the end of the event's current time window, or of the next one if the event isn't
  /// open now. The result is rounded.
  static int EndOf(const Dates::EventList& windows) {
    // The clock may move on after a window was built, so the difference can be slightly below a
    // whole number of days. A plain cast would turn 3.99 into 3.
    return static_cast<int>(std::round(
        (Dates::GetCurrentOrNextOpenData(windows).endDate - Osprey::Timer::TimerSystem::ServerUtcNow())
            .TotalDays()));
  }
  static Dates::FirstoreEventDateConfig Window(double start, double end, int cycle) {
    const DateTime now = Osprey::Timer::TimerSystem::ServerUtcNow();
    return {now.AddDays(start), now.AddDays(end), DateTime::Min, cycle};
  }
};

TEST_F(EventDatesTest, EndedWindowOpensAgainAfterItsCycle) {
  // The window ended 10 days ago. Moved by one cycle it still ended 3 days ago, moved by two it
  // ends in 4 days.
  EXPECT_EQ(EndOf({Window(-12, -10, 7)}), 4);
  EXPECT_EQ(EndOf({Window(-12, -10, 0), Window(3, 5, 0), Window(1, 2, 0)}), 5)
      << "The first window of the list that hasn't ended must be used, not the nearest one.";
  EXPECT_EQ(Dates::GetCurrentOrNextOpenData({Window(-12, -10, 0)}).endDate, DateTime::Min);

  // The first entry has an unreadable start and the second ends before it starts, so the third is
  // chosen. Its end at 06:00 +02:00 is 04:00 UTC, and its negative cycle becomes 0.
  Dates::ParseConfigData_EventDate(
      R"({"rank": [{"start": "never", "end": "2999-01-03"}, {"start": "2999-01-02", "end": "2999-01-01"},
                   {"start": "2999-01-01", "end": "2999-01-03 06:00:00 +02:00", "cycle": "-3"}]})");
  const auto next = *Dates::rank_CurrentOrNextOpenDate;
  EXPECT_EQ(next.endDate, DateTime(2999, 1, 3, 4));
  EXPECT_EQ(next.cycleDays, 0);
  EXPECT_TRUE(next.IsFutureEvent());
  EXPECT_FALSE(next.IsCurrentEvent() || next.IsCurrentEventShowResult());
}

TEST_F(EventDatesTest, LambdaFunctionGetsItsParametersAndRespondsOnce) {
  Web::AnswerWith([this](const WebCall& call) -> std::optional<WebAnswer> {
    Note(call.method + " " + call.address + " " + call.body);
    return WebAnswer{.body = call.address.ends_with("date") ? R"({"result": 1})" : "{}"};
  });
  const auto hears = [this](const std::string& answer) { Note(answer); };
  AmazonawsConnect::CallLambdaFunction("unknown", {}, hears);
  for (const char* address : {"https://example.com/date", "https://example.com/other"})
    GameManager::Instance()->Start(AmazonawsConnect::RequestFromURL(address, "{}", hears, "date"));
  Run(0.2f);
  // The text e30= is {} in Base64. The call to "unknown" leaves no note at all, and the answer
  // without a result isn't passed on.
  EXPECT_EQ(happened, (std::vector<std::string>{"POST https://example.com/date e30=",
                                                "POST https://example.com/other e30=", R"({"result": 1})"}));
}

}  // namespace
}  // namespace tansy
