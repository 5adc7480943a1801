#pragma once

#include <string>

#include "base/DateTime.h"
#include "base/Delegate.h"
#include "base/RunState.h"
#include "sdk/foundation/util/Singleton.h"

namespace tansy::Osprey::Timer {

/// An older clock: the device's time, corrected by its difference from a remote clock. The game's clock is
/// `TimerSystem`. Unused by this game.
class TimerService : public Singleton<TimerService> {
 public:
  DateTime UtcNow() const;
  void RequestTime();
  /// Requests the remote time again. If a retry is waiting, cancels it.
  void UpdateRemoteTime();
  void OnGetCurrentServerUTCSuccess(const std::string& i_serverUTCTime);

  /// Marks the time as unreliable until the next response, and requests the remote time again.
  void MarkRemoteTimeDirty();
  void MarkRemoteTimeClear() { _remoteTimerDityFlag = false; }
  bool IsRemoteTimeDirty() const { return _remoteTimerDityFlag; }
  bool isDirty() const { return _remoteTimerDityFlag; }
  void AssertTimeUnDirty(bool run = true);

  bool _isRetrying() const { return _retryTask.IsRunning(); }
  Routine Retry();

  /// The time that the remote clock sent in its last response, in Unix seconds.
  double RemoteLastUpdatedTime = 0;
  /// The device's time at which the last response of the remote clock arrived.
  DateTime RemoteLastUpdatedLocalTime;
  /// The remote time minus the device's time at the last response, in seconds.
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
