/*
 * Keeps the difference between a reported time and the local clock, and adds it to the clock in
 * UtcNow. A request passes its answer as text in milliseconds to OnGetCurrentServerUTCSuccess,
 * which updates the difference and raises OnGetServerTime. The answer is taken from Clock itself.
 * If starting a request throws inside Retry, another attempt follows after a longer or equal wait.
 */
#include "sdk/foundation/core/TimerService.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "base/Format.h"
#include "base/Log.h"
#include "engine/core/Clock.h"
#include "sdk/foundation/core/ConvertExtensions.h"

namespace tansy::Osprey::Timer {

COMPONENT(TimerService)

namespace {

// Seconds to wait before each attempt, indexed by _retryCount; the last entry repeats.
constexpr std::array<int, 8> _retryTimes{1, 1, 2, 3, 5, 10, 15, 30};

}  // namespace

DateTime TimerService::UtcNow() const { return Clock::UtcNow().AddSeconds(RemoteLocalTimeDelta); }

void TimerService::RequestTime() {
  // Must be set before the request is sent, because the response may arrive during the call.
  _isMakingRequest = true;
  Start(RequestTimeByLambda());
}

Routine TimerService::RequestTimeByLambda() {
  OnGetCurrentServerUTCSuccess(std::to_string(Clock::UtcNow().UnixMilliseconds()));
  co_return;
}

void TimerService::UpdateRemoteTime() {
  if (_isRetrying()) {
    Stop(_retryTask);
    _retryCount = 0;
  }
  RequestTime();
}

void TimerService::OnGetCurrentServerUTCSuccess(const std::string& i_serverUTCTime) {
  _retryCount = 0;
  _isMakingRequest = false;
  Log::Info("--------------------->>> UpdateRemoteTime.Success ");
  if (i_serverUTCTime.empty()) return;
  // Milliseconds become seconds: "1700000000500" gives 1700000000.5.
  RemoteLastUpdatedTime = ConvertExtensions::Double(i_serverUTCTime) / 1000;
  RemoteLastUpdatedLocalTime = Clock::UtcNow();
  const double local = static_cast<double>(RemoteLastUpdatedLocalTime.UnixMilliseconds()) / 1000;
  RemoteLocalTimeDelta = RemoteLastUpdatedTime - std::floor(local);
  Log::Info(
      Format("--------------------->>> UpdateRemoteTime.Success (RemoteLastUpdatedTime:{0} -- "
             "RemoteLocalTimeDelta:{1} -- Calculated.UtcNow:{2})",
             RemoteLastUpdatedTime, RemoteLocalTimeDelta, local));
  MarkRemoteTimeClear();
  OnGetServerTime->Raise(false);
}

void TimerService::MarkRemoteTimeDirty() {
  // Set before the update, because the answer may arrive during that call and leads to
  // MarkRemoteTimeClear.
  _remoteTimerDityFlag = true;
  UpdateRemoteTime();
}

void TimerService::AssertTimeUnDirty(bool run) {
  if (run && IsRemoteTimeDirty()) UpdateRemoteTime();
}

Routine TimerService::Retry() {
  co_await RealSeconds(static_cast<float>(_retryTimes[_retryCount]));
  // Another request began during the wait, so this attempt is not needed.
  if (_isMakingRequest) co_return;
  // Raised before the request, since an answer during the call resets the count to 0, which a
  // later increase would undo. The limit keeps the index at 7 or below.
  _retryCount = std::min(_retryCount + 1, _retryTimes.size() - 1);
  try {
    RequestTime();
  } catch (const std::exception& error) {
    Log::Info(error.what());
    // Without this reset, the next Retry would end at its check after the wait.
    _isMakingRequest = false;
    _retryTask = Start(Retry());
  }
}

}  // namespace tansy::Osprey::Timer
