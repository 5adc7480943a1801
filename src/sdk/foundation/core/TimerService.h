#pragma once

#include <string>

#include "base/DateTime.h"
#include "base/Delegate.h"
#include "base/RunState.h"
#include "sdk/foundation/util/Singleton.h"

namespace tansy::Osprey::Timer {

/// The older of the two clocks: keeps how far a remote clock is ahead of the
/// device's. It runs only where a scene holds it; the game itself goes by
/// `TimerSystem`.
class TimerService : public Singleton<TimerService> {
 public:
  DateTime UtcNow() const;
  void RequestTime();
  /// Asks anew, and no longer waits to try again.
  void UpdateRemoteTime();
  void OnGetCurrentServerUTCSuccess(const std::string& i_serverUTCTime);

  /// Dirty: the difference can't be relied on until the next answer.
  void MarkRemoteTimeDirty();
  void MarkRemoteTimeClear() { _remoteTimerDityFlag = false; }
  bool IsRemoteTimeDirty() const { return _remoteTimerDityFlag; }
  bool isDirty() const { return _remoteTimerDityFlag; }
  void AssertTimeUnDirty(bool run = true);

  bool _isRetrying() const { return _retryTask.IsRunning(); }
  Routine Retry();

  /// Unix seconds of the last answer, and when it came by the device's clock.
  double RemoteLastUpdatedTime = 0;
  DateTime RemoteLastUpdatedLocalTime;
  double RemoteLocalTimeDelta = 0;
  /// Whether the time is still dirty.
  static inline RunState<Multicast<bool>> OnGetServerTime;

 private:
  Routine RequestTimeByLambda();

  RoutineHandle _retryTask;
  bool _isMakingRequest = false;
  size_t _retryCount = 0;
  bool _remoteTimerDityFlag = false;
};

}  // namespace tansy::Osprey::Timer
