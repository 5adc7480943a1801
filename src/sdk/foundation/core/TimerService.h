#pragma once

#include <string>

#include "base/DateTime.h"
#include "base/Delegate.h"
#include "base/RunState.h"
#include "sdk/foundation/util/Singleton.h"

namespace tansy::Osprey::Timer {

/// An older clock: the device's time plus its difference to a remote clock. It only runs in scenes that
/// contain it; the game's clock is `TimerSystem`. Unused by this game.
class TimerService : public Singleton<TimerService> {
 public:
  DateTime UtcNow() const;
  void RequestTime();
  /// Requests the time again and cancels a waiting retry.
  void UpdateRemoteTime();
  void OnGetCurrentServerUTCSuccess(const std::string& i_serverUTCTime);

  /// Requests the time again. Until the response arrives, the difference between the clocks counts as
  /// unreliable.
  void MarkRemoteTimeDirty();
  void MarkRemoteTimeClear() { _remoteTimerDityFlag = false; }
  bool IsRemoteTimeDirty() const { return _remoteTimerDityFlag; }
  bool isDirty() const { return _remoteTimerDityFlag; }
  void AssertTimeUnDirty(bool run = true);

  bool _isRetrying() const { return _retryTask.IsRunning(); }
  Routine Retry();

  /// The last response: the remote time in Unix seconds, the device's time when it arrived, and the
  /// difference between the two in seconds.
  double RemoteLastUpdatedTime = 0;
  DateTime RemoteLastUpdatedLocalTime;
  double RemoteLocalTimeDelta = 0;
  /// Raised with each response. The argument says whether the time is still unreliable.
  static inline RunState<Multicast<bool>> OnGetServerTime;

 private:
  Routine RequestTimeByLambda();

  RoutineHandle _retryTask;
  bool _isMakingRequest = false;
  size_t _retryCount = 0;
  bool _remoteTimerDityFlag = false;
};

}  // namespace tansy::Osprey::Timer
