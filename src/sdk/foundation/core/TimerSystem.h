#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "base/DateTime.h"
#include "base/Delegate.h"
#include "base/OrderedMap.h"
#include "base/RunState.h"
#include "engine/core/Component.h"

namespace tansy::Osprey::Timer {

/// Base class of timers, which call a callback once when they end.
class TimerBase {
 public:
  explicit TimerBase(std::function<void()> finish);
  virtual ~TimerBase() = default;
  virtual bool IsFinish() const = 0;
  virtual void OnUpdate(float /*delta*/) {}
  virtual void OnFinish() {
    if (finishCB) finishCB();
  }

  const std::string TimerID;
  std::function<void()> finishCB;
};

/// A timer that ends after a number of seconds of game time.
class Timer_CountDown : public TimerBase {
 public:
  Timer_CountDown(float interval, std::function<void()> finish)
      : TimerBase(std::move(finish)), Interval(interval), remaim(interval) {}
  bool IsFinish() const override { return remaim <= 0; }
  void OnUpdate(float delta) override { remaim -= delta; }

  float Interval;
  float remaim;
};

/// A timer that ends when the game's clock reaches a given time.
class Timer_DeadTime : public TimerBase {
 public:
  Timer_DeadTime(DateTime deadTime, std::function<void()> finish)
      : TimerBase(std::move(finish)), DeadTime(deadTime) {}
  bool IsFinish() const override;

  DateTime DeadTime;
};

/// The game's clock and its timers. The clock is the device's time, read once at the start, plus the real
/// time since then, so changing the device's clock while the game runs has no effect. The component exists
/// until the game quits, on an object of its own.
class TimerSystem : public Component {
 public:
  static Ref<TimerSystem> Instance();
  /// Sets the clock to the device's time. Also stores today's date, so that the beginning of the next day can
  /// be noticed. Later calls do nothing.
  void InitSystem();

  /// Returns the time of the game's clock, which the player can't change while the game runs.
  static DateTime ServerUtcNow();
  /// Returns the time of the device's clock, which the player can change.
  static DateTime UtcNow();
  static bool& IsGetServerUtcSuccess();
  /// Sets the clock to the device's time if it wasn't set before, then calls `successedCB`. Calls `failedCB`
  /// if several attempts in a row have failed.
  static void TryExcuteWithServerUtc(std::function<void()> successedCB,
                                     std::function<void()> failedCB = nullptr);
  // `Function_GetServerUtc` and `RequestTime` set the clock to the device's time even if it was set before.
  static void Function_GetServerUtc(std::function<void()> successedCB, std::function<void()> failedCB);
  static void RequestTime();
  /// Sets the clock to the time in a response like {"result":"ok","value":1700000000000}, in Unix
  /// milliseconds.
  static void ParseServerUtc(const std::string& json);

  /// Raised once for each second of game time: the first event in the fixed-step update, the second in the
  /// frame update, the third in the late update. If a frame takes several seconds, the missing events are
  /// raised in the next frames, one in each.
  Multicast<> OnFixedUpdatePerSecond, OnUpdatePerSecond, OnLateUpdatePerSecond;
  /// Raised when the date in UTC has changed.
  Multicast<> RefreshOnNextDay;

  std::shared_ptr<TimerBase> AddTimer(DateTime deadTime, std::function<void()> finishCB);
  std::shared_ptr<TimerBase> AddTimer(float interval, std::function<void()> finishCB);
  /// Removes a timer. Its callback is not called any more, even if the timer is already due. Returns false if
  /// there is no such timer.
  bool RemoveTimer(const std::string& timerID);
  bool RemoveTimer(const std::shared_ptr<TimerBase>& timer);
  /// Unused by this game.
  void RemoveAllTimer();
  static std::string GenerateUniqueID();

  void OnFixedStep() override;
  void OnFrame() override;
  void OnLateFrame() override;

 private:
  static Routine Retry();
  void UpdateTimers();
  void CleanTimers();
  std::shared_ptr<TimerBase> Queue(std::shared_ptr<TimerBase> timer);

  bool isInit = false;
  DateTime initDate;
  float fixedUpdatePerSecTimer = 0, updatePerSecTimer = 0, lateUpdatePerSecTimer = 0;
  OrderedMap<std::string, std::shared_ptr<TimerBase>> timerDict, waitToAddDict;
  std::vector<std::string> waitToCleanList;

  static inline RunState<Ref<TimerSystem>> _instance;
};

}  // namespace tansy::Osprey::Timer
