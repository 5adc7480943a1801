#pragma once

#include <cstdint>
#include <functional>

#include "base/DateTime.h"
#include "toolkit/utils/SceneSingleton.h"

namespace tansy {

/// The game's days. They change at three in the morning where the player lives, and this
/// announces it; what is refreshed daily counts down to midnight in UTC instead.
class TimeManager : public SceneSingleton<TimeManager> {
 public:
  static constexpr int HourOfCossDay = 3;
  /// Raised without an argument, at most five seconds late.
  static constexpr const char* LocalCrossDayEvent = "TimeManagerLocalCrossDayEvent";

  // The game's clocks, as TimerSystem has them.
  static bool IsGetServerUtcSuccess();
  static DateTime ServerUtcNow();
  static DateTime UtcNow();
  /// Waits in real time before it asks.
  static void TryExcuteWithServerUtc(std::function<void()> successedCB, std::function<void()> failedCB,
                                     int waitMilliSecond);

  /// The next midnight in UTC, by the device's clock.
  static DateTime TomorrowUtc() { return NextDay(UtcNow()); }
  static TimeSpan GetTomorrowRefreshTimeSpan();

  /// Whether another day has begun since `lastDate`, on the clocks of the places where the
  /// moments were noted. A clock that was put back begins one only with `couldBackCross`.
  static bool IsCrossDay(const DateTime& currDate, const DateTime& lastDate, int hourOfCossDay,
                         bool couldBackCross);
  static bool IsCrossDay(const DateTime& currDate, const DateTime& lastDate, bool couldBackCross) {
    return IsCrossDay(currDate, lastDate, HourOfCossDay, couldBackCross);
  }
  // The same for UTC seconds, on the clock of the player's place.
  static bool IsCrossDay(int64_t currStamp, int64_t lastStamp, int hourOfCossDay, bool couldBackCross);
  static bool IsCrossDay(int64_t currStamp, int64_t lastStamp, bool couldBackCross) {
    return IsCrossDay(currStamp, lastStamp, HourOfCossDay, couldBackCross);
  }
  static bool IsCrossDayLocal(int64_t lastTime, bool couldBackCross);

  // A server's own time, beside the game's clock. No server tells it, so it is never valid,
  // and no day begins by it.
  static constexpr int64_t ServerTime = -1;
  static constexpr bool ServerTimeValid = false;
  static constexpr bool IsConnectActive = false;
  /// `ServerTime` on the clock of the player's place.
  static DateTime ServerDateTime();
  static constexpr bool IsCrossDayServer(int64_t /*lastTime*/, bool /*couldBackCross*/) { return false; }

  void OnCreate() override;
  void OnFrame() override;

 private:
  /// Seconds of game time between two looks at the clock.
  static constexpr float checkInterval = 5;

  static DateTime NextDay(const DateTime& now) { return now.UtcDate().AddDays(1); }
  static Routine AskLater(std::function<void()> successedCB, std::function<void()> failedCB, float seconds);
  void LocalCrossDayUpdate();

  float _lastTime = 0;
  /// When it looked last, in UTC seconds.
  int64_t _lastLocalRefreshTime = 0;
};

}  // namespace tansy
