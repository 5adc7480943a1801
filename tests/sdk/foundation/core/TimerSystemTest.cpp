/*
 * Checks the clock that follows the server's time, the events and timers that run on it, and an
 * older clock with an offset of its own. Time passes only as the tests step the engine, so they
 * can name the exact frame of a callback. Callbacks write into `happened`, often with a "-" after
 * each step to show where a frame ended.
 */
#include <gmock/gmock.h>

#include "base/Errors.h"
#include "engine/core/Clock.h"
#include "sdk/foundation/core/TimerService.h"
#include "sdk/foundation/core/TimerSystem.h"
#include "support/EngineTest.h"

namespace tansy::Osprey::Timer {

using testing::ElementsAre;

class TimerSystemTest : public EngineTest {
 protected:
  std::function<void()> Say(std::string what) {
    return [this, what = std::move(what)] { Note(what); };
  }

  const Ref<TimerSystem> timers = TimerSystem::Instance();
};

// --- Clock -----------------------------------------------------------------------

TEST_F(TimerSystemTest, ServerClockIgnoresTheDevicesClock) {
  Clock::ShiftDevice(TimeSpan::FromDays(1));
  // Until `InitSystem` is called, the server's time is simply the device's, including its shift.
  // Afterwards only the stepped 2.5 seconds count, and the shift by 30 days has no effect.
  EXPECT_EQ(TimerSystem::ServerUtcNow(), Clock::UtcNow());
  timers->InitSystem();
  const DateTime start = TimerSystem::ServerUtcNow();
  Clock::ShiftDevice(TimeSpan::FromDays(30));
  Engine::Step(2.5f);
  EXPECT_EQ(TimerSystem::ServerUtcNow(), start.AddSeconds(2.5));
  EXPECT_EQ(TimerSystem::ServerUtcNow().OffsetMinutes(), 0);
}

TEST_F(TimerSystemTest, OnlyAValidResponseSyncsTheClock) {
  ExpectError("msg:[TimerSystem.ParseServerUtc]  error!");
  // The result must be exactly "ok" and the value a number other than 0. A number given as text is
  // fine, as the valid reply below shows.
  for (const char* reply : {"", "{", "[]", R"({"result":"OK","value":5})", R"({"result":"ok","value":0})",
                            R"({"result":"ok","value":"soon"})"}) {
    TimerSystem::ParseServerUtc(reply);
    EXPECT_FALSE(TimerSystem::IsGetServerUtcSuccess()) << reply;
  }
  Run(1.1f);
  EXPECT_TRUE(TimerSystem::IsGetServerUtcSuccess())
      << "The server's time must be requested again after a second.";
  TimerSystem::ParseServerUtc(R"({"result":"ok","value":"1741536306000"})");
  EXPECT_EQ(TimerSystem::ServerUtcNow(), DateTime::FromUnixMilliseconds(1'741'536'306'000));
  // The time is known, so the first callback runs within the call and the second one isn't used.
  TimerSystem::TryExcuteWithServerUtc(Say("at once"), Say("refused"));
  EXPECT_THAT(happened, ElementsAre("at once"));
}

TEST_F(TimerSystemTest, WaitingCallsRunAfterTheNextValidResponse) {
  ExpectError("msg:[TimerSystem.ParseServerUtc] successCB error!, uid:unknow, e:broken");
  TimerSystem::TryExcuteWithServerUtc([this] {
    Note("first");
    // The server's time is known now, so this callback is called immediately.
    TimerSystem::TryExcuteWithServerUtc(Say("inner"));
    // The exception is logged and doesn't reach the caller of `TryExcuteWithServerUtc`.
    throw UsageError("broken");
  });
  EXPECT_THAT(happened, ElementsAre("first", "inner"));
}

// --- Events ------------------------------------------------------------------------

TEST_F(TimerSystemTest, SecondsOfALongFrameAreRaisedOnePerFrame) {
  timers->OnUpdatePerSecond.Add([] { throw UsageError("a bad listener"); });
  // One error for each of the three seconds. The failing listener comes first and must not keep
  // the second one from being called.
  for (int i = 0; i < 3; ++i) ExpectError("a bad listener");
  timers->OnUpdatePerSecond.Add(this, [this] { Note(std::to_string(Clock::Frame())); });
  const int64_t first = Clock::Frame() + 1;
  Engine::Step(3.5f);
  // 3.5 seconds hold three whole ones. The first is raised in the long frame and the other two in
  // the next two frames, although no time passes in them; the remaining three frames raise
  // nothing.
  for (int i = 0; i < 5; ++i) Engine::Step(0);
  EXPECT_THAT(happened,
              ElementsAre(std::to_string(first), std::to_string(first + 1), std::to_string(first + 2)));
}

TEST_F(TimerSystemTest, NewUtcDayIsAnnouncedOnce) {
  timers->InitSystem();
  timers->RefreshOnNextDay.Add(this, [this] {
    Note(TimerSystem::ServerUtcNow().GeneralText());
    throw UsageError("no new day");
  });
  ExpectError("no new day");
  Run(3);
  EXPECT_TRUE(happened.empty());
  // The three spans add up to 3 + 86,395 + 6 = 86,404 seconds, four more than a day. The listener
  // throws, but it still must not be called a second time for the same day.
  Engine::Step(24 * 3600 - 5);
  Run(6);
  ASSERT_EQ(happened.size(), 1u);
  EXPECT_TRUE(happened[0].starts_with("1/2/2025 12:00:0")) << happened[0];
}

// --- Timers ------------------------------------------------------------------------

TEST_F(TimerSystemTest, TimersFinishOnceAndMayAddOthers) {
  timers->AddTimer(0.0f, Say("zero"));
  timers->AddTimer(TimerSystem::ServerUtcNow(), Say("due"));
  // The offset of 480 minutes changes how the time is written but not the moment, so this timer is
  // still due in two seconds.
  timers->AddTimer(TimerSystem::ServerUtcNow().ToOffset(480).AddSeconds(2), Say("deadline"));
  timers->AddTimer(1.0f, [this] {
    Note("outer");
    timers->AddTimer(0.0f, Say("inner"));
  });
  // A new timer waits for the frame after the one that takes it in, so even "zero" misses the
  // first step. "inner" is added during the third step and runs in the fourth. "deadline" follows
  // in the fifth, at 2.2 seconds, since only 1.2 have passed by the fourth.
  for (const float seconds : {0.1f, 0.1f, 0.9f, 0.1f, 1.0f, 5.0f}) {
    Engine::Step(seconds);
    Note("-");
  }
  EXPECT_THAT(happened,
              ElementsAre("-", "zero", "due", "-", "outer", "-", "inner", "-", "deadline", "-", "-"));
}

TEST_F(TimerSystemTest, RemovedTimerNeverCallsBack) {
  // No frame has run yet, so a timer can be removed even before the system has begun to run it.
  EXPECT_TRUE(timers->RemoveTimer(timers->AddTimer(0.0f, Say("just made"))));
  const auto kept = timers->AddTimer(1.0f, Say("kept"));
  const auto joined = timers->AddTimer(1.0f, Say("joined"));
  const auto due = timers->AddTimer(TimerSystem::ServerUtcNow(), Say("due"));
  // Takes the new timers in without finishing them. Even `due` can still be removed afterwards.
  Frame();
  EXPECT_TRUE(timers->RemoveTimer(joined));
  EXPECT_TRUE(timers->RemoveTimer(due));
  EXPECT_FALSE(timers->RemoveTimer("nobody"));
  Run(2);
  // A finished timer is no longer known, so removing it reports false, just like an unknown ID.
  EXPECT_FALSE(timers->RemoveTimer(kept));
  timers->AddTimer(1.0f, Say("all"));
  Frame();
  timers->AddTimer(1.0f, Say("all that are new"));
  // Must remove the running timer as well as the one added since the last frame.
  timers->RemoveAllTimer();
  Run(2);
  EXPECT_THAT(happened, ElementsAre("kept"));
  EXPECT_NE(kept->TimerID, joined->TimerID);
}

TEST_F(TimerSystemTest, TimerRemovedInItsLastFrameNeverCallsBack) {
  std::shared_ptr<TimerBase> second;
  // Captures `second` by reference because it is assigned only after this callback has been made.
  // Both timers are due in the same frame, so the removal comes when the second is about to
  // finish.
  timers->AddTimer(1.0f, [&] {
    Note("first");
    timers->RemoveTimer(second->TimerID);
  });
  second = timers->AddTimer(1.0f, Say("second"));
  Run(2);
  EXPECT_THAT(happened, ElementsAre("first"));
}

TEST_F(TimerSystemTest, FailingTimerIsRemovedAndOthersGoOn) {
  timers->AddTimer(0.0f, [] { throw UsageError("broken"); });
  timers->AddTimer(0.0f, Say("next"));
  // Only one error is expected over a whole second of frames: a failed timer that stayed would
  // throw again.
  ExpectError("[TimerSystem.OnLateFrame]");
  Run(1);
  EXPECT_THAT(happened, ElementsAre("next"));
}

// --- The older clock ---------------------------------------------------------------

TEST_F(TimerSystemTest, OlderClockKeepsItsOffset) {
  const Ref<TimerService> service = Scene::Create("service")->Add<TimerService>();
  TimerService::OnGetServerTime->Add(this, [this](bool isDirty) { Note(isDirty ? "dirty" : "clear"); });
  service->MarkRemoteTimeDirty();
  // Before the server's time has been received, marking it as dirty has no effect.
  EXPECT_FALSE(service->isDirty());
  // The server's time is a minute ahead, so the clock keeps an offset of 60 seconds to the
  // device's.
  service->OnGetCurrentServerUTCSuccess(std::to_string(Clock::UtcNow().UnixMilliseconds() + 60'000));
  EXPECT_EQ(service->UtcNow(), Clock::UtcNow().AddSeconds(60));
  service->OnGetCurrentServerUTCSuccess("");
  service->AssertTimeUnDirty();
  EXPECT_THAT(happened, ElementsAre("clear", "clear"));
}

}  // namespace tansy::Osprey::Timer
