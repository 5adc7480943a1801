/*
 * Answers questions about the time and about changes of day, and raises LocalCrossDayEvent when
 * the local day has changed. Requests that need the server's time go to TimerSystem, if desired
 * after a delay that runs as a coroutine on this component. For the event, OnCreate stores a
 * timestamp, OnFrame adds up the frame times until they exceed checkInterval, and
 * LocalCrossDayUpdate then compares the stored timestamp with the present. Timestamps are
 * converted to local time before their days are compared, while DateTime arguments are compared as
 * given.
 */
#include "game/shell/time/TimeManager.h"

#include "engine/core/Clock.h"
#include "sdk/foundation/core/EventManager.h"
#include "sdk/foundation/core/TimerSystem.h"
#include "toolkit/utils/TimeUtil.h"

namespace tansy {

using Osprey::Timer::TimerSystem;

COMPONENT(TimeManager)

namespace {

/// Returns a number that changes every day. All years count as 365 days, so the last day of a leap year and
/// the following day have the same number.
int DayNumber(const DateTime& date, int hourOfCossDay) {
  // From the given hour on, a time belongs to the next number. With hour 5, 04:59 still has the
  // number of the evening before, and 05:00 starts a new one. With hour 0, the number changes at
  // midnight.
  return date.Year() * 365 + date.DayOfYear() + (date.Hour() >= hourOfCossDay ? 1 : 0);
}

DateTime LocalTime(int64_t utcSeconds) {
  return TimeUtil::FromUTCTimestamp(static_cast<double>(utcSeconds)).ToLocal();
}

}  // namespace

bool TimeManager::IsGetServerUtcSuccess() { return TimerSystem::IsGetServerUtcSuccess(); }
DateTime TimeManager::ServerUtcNow() { return TimerSystem::ServerUtcNow(); }
DateTime TimeManager::UtcNow() { return TimerSystem::UtcNow(); }
DateTime TimeManager::ServerDateTime() { return LocalTime(ServerTime); }

void TimeManager::TryExcuteWithServerUtc(std::function<void()> successedCB, std::function<void()> failedCB,
                                         int waitMilliSecond) {
  // Without a delay no instance is needed. With one, the component has to run the coroutine, and
  // if there is no instance, neither callback is called.
  if (waitMilliSecond <= 0)
    TimerSystem::TryExcuteWithServerUtc(std::move(successedCB), std::move(failedCB));
  else if (const Ref<TimeManager> host = Instance())
    host->Start(
        AskLater(std::move(successedCB), std::move(failedCB), static_cast<float>(waitMilliSecond) / 1000));
}

// The callbacks are taken by value so that the coroutine owns them while it waits; references
// could outlive the caller's objects.
Routine TimeManager::AskLater(std::function<void()> successedCB, std::function<void()> failedCB,
                              float seconds) {
  co_await RealSeconds(seconds);
  TimerSystem::TryExcuteWithServerUtc(std::move(successedCB), std::move(failedCB));
}

TimeSpan TimeManager::GetTomorrowRefreshTimeSpan() {
  Instance();
  // Read only once, so that both uses below refer to the same moment even around midnight.
  const DateTime now = UtcNow();
  return NextDay(now) - now;
}

// --- Days -----------------------------------------------------------------------------------

bool TimeManager::IsCrossDay(const DateTime& currDate, const DateTime& lastDate, int hourOfCossDay,
                             bool couldBackCross) {
  const int current = DayNumber(currDate, hourOfCossDay), last = DayNumber(lastDate, hourOfCossDay);
  // With couldBackCross, a move to an earlier day counts too, for instance after the clock was set
  // back. Without it, only a later day counts.
  return couldBackCross ? current != last : current > last;
}

bool TimeManager::IsCrossDay(int64_t currStamp, int64_t lastStamp, int hourOfCossDay, bool couldBackCross) {
  return IsCrossDay(LocalTime(currStamp), LocalTime(lastStamp), hourOfCossDay, couldBackCross);
}

bool TimeManager::IsCrossDayLocal(int64_t lastTime, bool couldBackCross) {
  return IsCrossDay(Clock::Now(), LocalTime(lastTime), couldBackCross);
}

// Starts from the present, so the first check compares with the moment when this component was
// created.
void TimeManager::OnCreate() { _lastLocalRefreshTime = TimeUtil::GetUTCTimestamp(true); }

void TimeManager::OnFrame() {
  _lastTime += Clock::Dt();
  if (_lastTime > checkInterval) LocalCrossDayUpdate();
}

void TimeManager::LocalCrossDayUpdate() {
  // Store the new time before raising the event. Otherwise, if a handler throws, the same day would be
  // announced again.
  const int64_t last = std::exchange(_lastLocalRefreshTime, TimeUtil::GetUTCTimestamp(true));
  // Starts a new interval. Without this, OnFrame would repeat the check in every following frame.
  _lastTime = 0;
  if (IsCrossDayLocal(last, false)) Osprey::EventManager::EventManager::ExecuteEvent(LocalCrossDayEvent);
}

}  // namespace tansy
