/*
 * Keeps the game's clock and runs timers and per-second events. `RequestTime` passes a reply made
 * from the device's time to `ParseServerUtc`, which stores it together with the real time of that
 * moment; `ServerUtcNow` adds the real time that has passed since then. An invalid reply leads to
 * `Retry`, while callers that need the clock wait in a list. New timers wait in `waitToAddDict`,
 * running ones are in `timerDict`, and the IDs of ended or removed ones collect in
 * `waitToCleanList`. `OnLateFrame` brings `timerDict` up to date from the other two.
 */
#include "sdk/foundation/core/TimerSystem.h"

#include <algorithm>
#include <array>

#include "base/Format.h"
#include "base/Guard.h"
#include "base/Json.h"
#include "base/Numbers.h"
#include "engine/core/Clock.h"
#include "sdk/foundation/assets/SystemHostEvent.h"
#include "sdk/foundation/services/LogUtils.h"
#include "toolkit/utils/SceneSingleton.h"

namespace tansy::Osprey::Timer {

COMPONENT(TimerSystem)

namespace {

struct Waiting {
  std::function<void()> success, fail;
};

/// The state of the clock. It is not stored in the component `TimerSystem`, because the clock also works
/// without that component.
struct ClockState {
  // Seconds to wait before a retry, indexed by `_retryCount`. The index stops at 10, the last
  // entry, so later retries are 1800 seconds apart.
  static constexpr std::array<int, 11> _retryTimes{1, 1, 2, 3, 5, 10, 15, 30, 60, 300, 1800};
  uint32_t uniqueIDAdd = 0;
  bool isSynced = false;
  DateTime serverUtc_WhenGetServer;
  double realtimeSinceStart_WhenGetServer = 0;
  std::vector<Waiting> GetServerUTCCallBack;
  bool _InRetry = false;
  size_t _retryCount = 0;
};
RunState<ClockState> State;

/// Callers can wait until the clock is set. After this number of failed retries, their failure callbacks are
/// called.
constexpr size_t PatientRetries = 4;

/// Calls the success or failure callbacks of all callers that wait until the clock is set, the newest first.
/// If one callback throws, the others are still called.
void TellWaiting(std::function<void()> Waiting::*callback, const std::string& problem) {
  // Empties the shared list before any callback runs. A callback may call `Function_GetServerUtc`,
  // which appends to that list and would otherwise change the vector during the loop.
  std::vector<Waiting> waiting = std::exchange(State->GetServerUTCCallBack, {});
  for (auto one = waiting.rbegin(); one != waiting.rend(); ++one) {
    try {
      if ((*one).*callback) ((*one).*callback)();
    } catch (const std::exception& error) {
      LogUtils::LogErrorToSDK(problem, &error);
    }
  }
}

/// Returns the Unix time in milliseconds that a response contains, or 0 if the response is invalid.
int64_t ReadReply(const std::string& text) {
  const Json reply = Json::Parse(text);
  if (!reply.IsObject() || reply["result"].ToText() != "ok") return 0;
  int64_t value = 0;
  return TryParseInt64(reply["value"].ToText(), value) ? value : 0;
}

// Keeps the remainder instead of resetting the timer to 0, so no time is lost: 0.7 plus 0.5 gives
// 1.2, which returns true and leaves 0.2.
bool TakeSecond(float& timer, float delta) {
  timer += delta;
  if (timer < 1) return false;
  timer -= 1;
  return true;
}

}  // namespace

TimerBase::TimerBase(std::function<void()> finish)
    : TimerID(TimerSystem::GenerateUniqueID()), finishCB(std::move(finish)) {}
// Compares with the clock instead of adding up frame times. A time that has already passed ends
// the timer at its first update.
bool Timer_DeadTime::IsFinish() const { return TimerSystem::ServerUtcNow() >= DeadTime; }

Ref<TimerSystem> TimerSystem::Instance() {
  return FindTheOne(*_instance, {.searches = false, .objectName = "TimerSystem"});
}

void TimerSystem::InitSystem() {
  if (std::exchange(isInit, true)) return;
  initDate = ServerUtcNow().Date();
  // Stores the date again once the clock is set. Otherwise, a clock that differs from the date
  // stored above would look like the beginning of a new day in `OnLateFrame`.
  TryExcuteWithServerUtc([self = Ref<TimerSystem>(this)] { self->initDate = ServerUtcNow().Date(); });
}

// --- Clock -----------------------------------------------------------------------

DateTime TimerSystem::UtcNow() { return Clock::UtcNow(); }
bool& TimerSystem::IsGetServerUtcSuccess() { return State->isSynced; }

// If the clock was set to 12:00:00 at real time 5, it returns 12:01:00 at real time 65. Until the
// clock is set, it returns the device's time.
DateTime TimerSystem::ServerUtcNow() {
  if (!State->isSynced) return UtcNow();
  return State->serverUtc_WhenGetServer.AddSeconds(Clock::RealTime() -
                                                   State->realtimeSinceStart_WhenGetServer);
}

void TimerSystem::TryExcuteWithServerUtc(std::function<void()> successedCB, std::function<void()> failedCB) {
  if (!State->isSynced)
    Function_GetServerUtc(std::move(successedCB), std::move(failedCB));
  else if (successedCB)
    successedCB();
}

void TimerSystem::Function_GetServerUtc(std::function<void()> successedCB, std::function<void()> failedCB) {
  if (successedCB || failedCB)
    State->GetServerUTCCallBack.push_back({std::move(successedCB), std::move(failedCB)});
  // The callbacks must be in the list before this call: the reply is parsed at once, so a success
  // is reported before this method returns.
  RequestTime();
}

void TimerSystem::RequestTime() {
  ParseServerUtc(Format("{{\"result\":\"ok\",\"value\":{0}}}", UtcNow().UnixMilliseconds()));
}

void TimerSystem::ParseServerUtc(const std::string& json) {
  int64_t milliseconds = 0;
  std::optional<JsonError> problem;
  try {
    milliseconds = ReadReply(json);
  } catch (const JsonError& error) {
    problem = error;
  }
  // A parse error leaves the value at 0, so it takes the same path as an invalid reply.
  if (milliseconds >= 1) {
    // The whole clock is set before the callbacks run, because they may read it through
    // `ServerUtcNow`.
    State->isSynced = true;
    State->realtimeSinceStart_WhenGetServer = Clock::RealTime();
    State->serverUtc_WhenGetServer = DateTime::FromUnixMilliseconds(milliseconds);
    TellWaiting(&Waiting::success, "[TimerSystem.ParseServerUtc] successCB error!");
    return;
  }
  // The first attempt and the retries after 1, 1, 2 and 3 seconds must fail before waiting callers
  // are told, which is about 7 seconds after the start. Retries continue after that.
  if (State->_retryCount >= PatientRetries)
    TellWaiting(&Waiting::fail, "[TimerSystem.ParseServerUtc] FailCB error!");
  if (problem) LogUtils::LogErrorToSDK("[TimerSystem.ParseServerUtc]  error!", &*problem);
  // Only one retry may wait at a time. Further failures during the wait don't start another.
  if (!State->_InRetry) SystemHostEvent::Instance()->Start(Retry());
}

Routine TimerSystem::Retry() {
  State->_InRetry = true;
  co_await RealSeconds(static_cast<float>(State->_retryTimes[State->_retryCount]));
  // Must be cleared before `RequestTime`. If it were still true, a new failure would not start the
  // next retry, and the chain would end.
  State->_InRetry = false;
  // Another request may have set the clock during the wait.
  if (State->isSynced) co_return;
  State->_retryCount = std::min(State->_retryCount + 1, State->_retryTimes.size() - 1);
  RequestTime();
}

// --- Timers ----------------------------------------------------------------------

std::string TimerSystem::GenerateUniqueID() {
  // The counter keeps IDs apart that are made at the same tick. It skips 0 when it overflows.
  if (++State->uniqueIDAdd == 0) ++State->uniqueIDAdd;
  return Format("{0}{1}", UtcNow().Ticks(), State->uniqueIDAdd);
}

std::shared_ptr<TimerBase> TimerSystem::Queue(std::shared_ptr<TimerBase> timer) {
  // The timer enters `timerDict` at the end of the next `OnLateFrame`, so its first update comes
  // one late frame after that, and the frame in which it was added doesn't shorten a countdown.
  waitToAddDict.Set(timer->TimerID, timer);
  return timer;
}
std::shared_ptr<TimerBase> TimerSystem::AddTimer(DateTime deadTime, std::function<void()> finishCB) {
  return Queue(std::make_shared<Timer_DeadTime>(deadTime, std::move(finishCB)));
}
std::shared_ptr<TimerBase> TimerSystem::AddTimer(float interval, std::function<void()> finishCB) {
  return Queue(std::make_shared<Timer_CountDown>(interval, std::move(finishCB)));
}

bool TimerSystem::RemoveTimer(const std::string& timerID) {
  // A timer that hasn't entered `timerDict` can be removed at once, because no loop runs over
  // `waitToAddDict`.
  if (waitToAddDict.Remove(timerID)) return true;
  if (!timerDict.Has(timerID)) return false;
  // `UpdateTimers` may be running over `timerDict` now, so the ID is only noted. That loop skips
  // noted timers.
  waitToCleanList.push_back(timerID);
  return true;
}
bool TimerSystem::RemoveTimer(const std::shared_ptr<TimerBase>& timer) {
  return timer && RemoveTimer(timer->TimerID);
}
void TimerSystem::RemoveAllTimer() {
  waitToAddDict.Clear();
  for (const auto& [id, timer] : timerDict) waitToCleanList.push_back(id);
}

void TimerSystem::CleanTimers() {
  for (const std::string& id : std::exchange(waitToCleanList, {})) timerDict.Remove(id);
}

void TimerSystem::UpdateTimers() {
  // Callbacks may add and remove timers during this loop. Such changes are stored, and applied to `timerDict`
  // only before or after the loop.
  for (const auto& [id, timer] : timerDict) {
    // The callback of an earlier timer may have removed this one.
    if (std::ranges::find(waitToCleanList, id) != waitToCleanList.end()) continue;
    try {
      timer->OnUpdate(Clock::Dt());
      if (!timer->IsFinish()) continue;
      timer->OnFinish();
    } catch (...) {
      ReportError("[TimerSystem.OnLateFrame] timer " + id);
    }
    // Also reached after an exception, so a timer whose callback throws is removed and not called
    // again in each frame.
    waitToCleanList.push_back(id);
  }
}

// --- Frame callbacks ---------------------------------------------------------------

void TimerSystem::OnFixedStep() {
  if (TakeSecond(fixedUpdatePerSecTimer, Clock::FixedDt))
    OnFixedUpdatePerSecond.RaiseGuarded("[TimerSystem] A listener");
}

void TimerSystem::OnFrame() {
  if (TakeSecond(updatePerSecTimer, Clock::Dt())) OnUpdatePerSecond.RaiseGuarded("[TimerSystem] A listener");
}

void TimerSystem::OnLateFrame() {
  // Drops timers that were removed since the last late frame. The second call below drops those
  // that ended or were removed during the update.
  if (!waitToCleanList.empty()) CleanTimers();
  UpdateTimers();
  if (!waitToCleanList.empty()) CleanTimers();
  if (!waitToAddDict.Empty())
    for (auto& [id, timer] : std::exchange(waitToAddDict, {})) timerDict.Set(id, std::move(timer));
  if (!TakeSecond(lateUpdatePerSecTimer, Clock::Dt())) return;
  OnLateUpdatePerSecond.RaiseGuarded("[TimerSystem] A listener");
  const DateTime today = ServerUtcNow().Date();
  // Stores the new date before the listeners run, so a change of date is reported once. The check
  // runs at most once per second.
  if (std::exchange(initDate, today) != today) RefreshOnNextDay.RaiseGuarded("[TimerSystem] A listener");
}

}  // namespace tansy::Osprey::Timer
