#pragma once

#include <cstdint>
#include <functional>

#include "base/DateTime.h"
#include "toolkit/utils/SceneSingleton.h"

namespace tansy {

/// Announces when a new day begins: at three in the morning, local time. Offers that are refreshed daily
/// count down to midnight in UTC instead. Exists from the first such countdown on.
class TimeManager : public SceneSingleton<TimeManager> {
 public:
  static constexpr int HourOfCossDay = 3;
  /// Event that announces a new day, at most five seconds late. It has no argument. Unused by this game.
  static constexpr const char* LocalCrossDayEvent = "TimeManagerLocalCrossDayEvent";

  // These functions return the results of the functions with the same names in `TimerSystem`.
  static bool IsGetServerUtcSuccess();
  static DateTime ServerUtcNow();
  static DateTime UtcNow();
  /// Requests the server's time after `waitMilliSecond` milliseconds. Unused by this game.
  static void TryExcuteWithServerUtc(std::function<void()> successedCB, std::function<void()> failedCB,
                                     int waitMilliSecond);

  /// Returns the next midnight in UTC, by the device's clock. Unused by this game.
  static DateTime TomorrowUtc() { return NextDay(UtcNow()); }
  /// Returns the time that is left until the next midnight in UTC, by the device's clock.
  static TimeSpan GetTomorrowRefreshTimeSpan();

  /// Whether `currDate` is on a later day than `lastDate`. A day begins at the hour `hourOfCossDay`, in the
  /// time zone of each date. If `couldBackCross` is true, an earlier day counts as well, for example after
  /// the player has put back the clock.
  static bool IsCrossDay(const DateTime& currDate, const DateTime& lastDate, int hourOfCossDay,
                         bool couldBackCross);
  static bool IsCrossDay(const DateTime& currDate, const DateTime& lastDate, bool couldBackCross) {
    return IsCrossDay(currDate, lastDate, HourOfCossDay, couldBackCross);
  }
  // Versions of `IsCrossDay` for timestamps, which are seconds since 1970 in UTC. Here, a day begins at the
  // hour `hourOfCossDay` in the player's time zone.
  static bool IsCrossDay(int64_t currStamp, int64_t lastStamp, int hourOfCossDay, bool couldBackCross);
  static bool IsCrossDay(int64_t currStamp, int64_t lastStamp, bool couldBackCross) {
    return IsCrossDay(currStamp, lastStamp, HourOfCossDay, couldBackCross);
  }
  /// Whether a new day has begun between the timestamp `lastTime` and now.
  static bool IsCrossDayLocal(int64_t lastTime, bool couldBackCross);

  // Placeholders for the time of a game server. There is no such server, so the time is never valid, and
  // `IsCrossDayServer` never reports a new day. Unused by this game.
  static constexpr int64_t ServerTime = -1;
  static constexpr bool ServerTimeValid = false;
  static constexpr bool IsConnectActive = false;
  /// Returns `ServerTime` in the player's time zone.
  static DateTime ServerDateTime();
  static constexpr bool IsCrossDayServer(int64_t /*lastTime*/, bool /*couldBackCross*/) { return false; }

  /// Does nothing. Unused by this game.
  void UpdateInfo() {}

  void OnCreate() override;
  void OnFrame() override;

 private:
  /// Seconds of game time between two checks whether a new day has begun.
  static constexpr float checkInterval = 5;

  static DateTime NextDay(const DateTime& now) { return now.UtcDate().AddDays(1); }
  static Routine AskLater(std::function<void()> successedCB, std::function<void()> failedCB, float seconds);
  void LocalCrossDayUpdate();

  float _lastTime = 0;
  /// Time of the last check whether a new day has begun, in UTC seconds.
  int64_t _lastLocalRefreshTime = 0;
};

}  // namespace tansy
