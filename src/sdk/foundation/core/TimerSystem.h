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

/// Something that ends at some time and then calls back once.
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

/// Ends after some seconds of game time.
class Timer_CountDown : public TimerBase {
 public:
  Timer_CountDown(float interval, std::function<void()> finish)
      : TimerBase(std::move(finish)), Interval(interval), remaim(interval) {}
  bool IsFinish() const override { return remaim <= 0; }
  void OnUpdate(float delta) override { remaim -= delta; }

  float Interval;
  float remaim;
};

/// Ends at a moment of the game clock.
class Timer_DeadTime : public TimerBase {
 public:
  Timer_DeadTime(DateTime deadTime, std::function<void()> finish)
      : TimerBase(std::move(finish)), DeadTime(deadTime) {}
  bool IsFinish() const override;

  DateTime DeadTime;
};

/// The game's clock and its timers. The clock is the device's time taken once at
/// the start, plus the real time since: who changes the device's clock changes
/// nothing here. Lives for the run, on an object of its own.
class TimerSystem : public Component {
 public:
  static Ref<TimerSystem> Instance();
  /// Once: notes today's date and syncs the clock.
  void InitSystem();

  static DateTime ServerUtcNow();
  /// The device's clock as it is.
  static DateTime UtcNow();
  static bool& IsGetServerUtcSuccess();
  /// Runs the callback now when the clock is synced, else once it is.
  static void TryExcuteWithServerUtc(std::function<void()> successedCB,
                                     std::function<void()> failedCB = nullptr);
  static void Function_GetServerUtc(std::function<void()> successedCB, std::function<void()> failedCB);
  static void RequestTime();
  /// Takes a reply of the form {"result":"ok","value":milliseconds}.
  static void ParseServerUtc(const std::string& json);

  /// Once for each second that passed in the three passes; a long frame's seconds
  /// come one by one in the frames after it.
  Multicast<> OnFixedUpdatePerSecond, OnUpdatePerSecond, OnLateUpdatePerSecond;
  /// The UTC date changed.
  Multicast<> RefreshOnNextDay;

  std::shared_ptr<TimerBase> AddTimer(DateTime deadTime, std::function<void()> finishCB);
  std::shared_ptr<TimerBase> AddTimer(float interval, std::function<void()> finishCB);
  /// It won't call back any more, however new it is or long due. False when it is gone already.
  bool RemoveTimer(const std::string& timerID);
  bool RemoveTimer(const std::shared_ptr<TimerBase>& timer);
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
